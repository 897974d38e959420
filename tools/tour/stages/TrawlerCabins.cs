using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>How many enemies are out of their cabin within ten seconds, and how many of the upper ones come down.</summary>
sealed class TrawlerCabins : Check
{
    const string Out = "out of the cabin", Down = "upper ones come down";

    readonly List<(Life Life, double Since)> inside = [];
    readonly List<Life> above = [];
    Transform hull = null!;

    public override Place Order => Place.Stage;

    public override bool Suits(MatchPlan plan) => plan is { Stage: Trawler.Key, Mode: GameModeEnum.Waves };

    public override void Spawned(Line line, Life life)
    {
        if (!life.IsComputer) return;
        hull = Find.First<Trawler_Mechanics>()!.Transform;
        inside.Add((life, Clock.Now));
        if (hull.PointToLocal(life.Actor.Transform.Position).Y > 2) above.Add(life);
    }

    public override void Step(Line line)
    {
        inside.RemoveAll(enemy => enemy.Life.Actor == null || HasLeft(line, enemy.Life, enemy.Since));
        above.RemoveAll(life => life.Actor == null || IsSettled(line, life));
    }

    public override string Column(MatchPlan plan, Tally tally) =>
        $"{tally.Sum(Out)} of {tally.Count(Out)} {Out} in 10 s, {tally.Sum(Down)} of {tally.Count(Down)} {Down}";

    bool HasLeft(Line line, Life life, double since)
    {
        var left = hull.PointToLocal(life.Place) is { X: > -0.4f } or { Y: > 3, Z: < -0.2f };
        if (!left && Clock.Now - since < 10) return false;
        line.Tally.Add(Out, left ? 1 : 0);
        return true;
    }

    /// <summary>One who is met up there by a player has no reason to come down.</summary>
    bool IsSettled(Line line, Life life)
    {
        var isDown = hull.PointToLocal(life.Place).Y < 1.5f;
        if (isDown || life.WasHit) line.Tally.Add(Down, isDown ? 1 : 0);
        return isDown || life.WasHit;
    }
}
