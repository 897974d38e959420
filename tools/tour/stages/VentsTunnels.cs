using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>How many enemies of the vents are out of their tunnel within ten seconds.</summary>
sealed class VentsTunnels : Check
{
    const string Out = "out of the tunnel";

    readonly List<(Life Life, double Since)> inside = [];

    public override Place Order => Place.Stage;

    public override bool Suits(MatchPlan plan) => plan is { Stage: Vents.Key, Mode: GameModeEnum.Waves };

    public override void Spawned(Line line, Life life)
    {
        if (life.IsComputer) inside.Add((life, Clock.Now));
    }

    public override void Step(Line line)
    {
        inside.RemoveAll(static enemy => enemy.Life.Actor == null);
        for (var i = inside.Count - 1; i >= 0; i--)
        {
            var left = MathF.Abs(inside[i].Life.Place.X) < 10.2f;
            if (!left && Clock.Now - inside[i].Since < 10) continue;
            line.Tally.Add(Out, left ? 1 : 0);
            inside.RemoveAt(i);
        }
    }

    public override string Column(MatchPlan plan, Tally tally) => $"{tally.Sum(Out)} of {tally.Count(Out)} {Out} in 10 s";
}
