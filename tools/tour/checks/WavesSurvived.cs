using KZ.Game;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>How far the pilots get in waves: for each wave, how often it was survived and how often played.</summary>
sealed class WavesSurvived : Check
{
    const string Played = "played wave ", Survived = "survived wave ";

    GameMode? game;
    int wave;

    public override bool Suits(MatchPlan plan) => plan.Mode == GameModeEnum.Waves;

    public override void RoundBegan(Line line)
    {
        var now = GameManagerNew.Instance!.ActiveGameMode;
        wave = now == game ? wave + 1 : 1;
        game = now;
    }

    // The mode tells of a wave's end only after its banner, and a line's last round does not get that far.
    public override void RoundEnded(Line line)
    {
        line.Tally.Add($"{Played}{wave}");
        if (line.Living.Any(static life => !life.IsComputer)) line.Tally.Add($"{Survived}{wave}");
    }

    public override string Column(MatchPlan plan, Tally tally) => "waves survived: " + string.Join(", ",
        tally.Under(Played).OrderBy(static row => row.Name).Select(row => $"{tally.Count(Survived + row.Name)} of {row.Count}"));
}
