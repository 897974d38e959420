using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.UI;
using KZ.View.UI;

namespace KZ.Content.Interface;

/// <summary>The scores in modes that count points: a chip for each crew in its colour.</summary>
static class ScoreStrip
{
    const int Chips = 8;

    public static void Build(RectArea canvas, float top)
    {
        var strip = MenuKit.Row(canvas, "Score strip", 12)
            .Pin(new Vector2(0.5f, 1), new Vector2(0.5f, 1), new Vector2(0, -top), new Vector2(1200, 56));
        var chips = Enumerable.Range(0, Chips).Select(_ => new Chip(strip)).ToArray();
        var scores = strip.GameObject.Add<ScoreUIController>();
        scores.ScoreTexts = [.. chips.Select(static chip => chip.Score)];
        scores.Refreshed.Add(players =>
        {
            var counts = players.Count > 0 && GameModes.Current.HasScoreStrip;
            // There is a label for each player. Those of one crew would all say the same, so only the first is shown.
            var firsts = counts ? players.DistinctBy(static player => player.CrewId).ToList() : [];
            for (var i = 0; i < Chips; i++) chips[i].Show(i < players.Count && firsts.Contains(players[i]) ? players[i] : null);
            // The chips stand as the goals and the numbers on the football's score board do.
            foreach (var (_, chip) in players.Zip(chips).OrderBy(static pair => pair.First.CrewId)) chip.MoveLast();
        });
    }

    sealed class Chip
    {
        readonly GameObject chip;
        readonly Image plate;
        string shown = "";

        public Chip(RectArea strip)
        {
            var area = MenuKit.Sized(RectArea.Create("Chip", strip), width: 96);
            chip = area.GameObject;
            chip.SetActive(false);
            chip.Add<PopIn>().From = 1.5f;
            plate = MenuKit.AddPlate(area, "Plate", "tag", Colour.White, 0);
            Score = MatchCanvas.Outlined(area, 38).Fitted();
            Score.Area!.Stretch(8, 5, 8, 0);
        }

        public Label Score { get; }

        public void MoveLast() => chip.Transform.Index = Chips;

        public void Show(NetBruiser? player)
        {
            var crew = player is null ? null : KZNetUtils.GetCrewByID(player.CrewId);
            chip.SetActive(crew is not null);
            if (crew is null) return;
            plate.Colour = crew.CrewColor;
            if (shown != Score.Text) chip.Get<PopIn>()!.Restart();
            shown = Score.Text;
        }
    }
}
