/*
 * Looks at the hill every tenth frame once the pilots have begun, and tallies each look as held,
 * disputed or empty. The shares of these looks stand for shares of time, both in the column and in
 * the verdict. For matches of four, Judge also needs the tally of RoundsEnd.
 */
using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>How much of the time somebody holds the hill alone: only then it scores.</summary>
sealed class HillHeld : Check
{
    const string Held = "hill held", Disputed = "hill disputed", Empty = "hill empty";

    /// <summary>The distance from the hill's middle within which somebody is on the hill, or at it.</summary>
    const float Near = 1.3f;

    const int FramesPerLook = 10;
    const double LeastHeld = 0.3;

    TheHill? hill;

    public override bool Suits(MatchPlan plan) => plan is { Mode: GameModeEnum.KingOfTheHill, Players: > 1 };

    public override void Step(Line line)
    {
        if (!line.InRound || !line.Pilots.HaveBegun || Clock.Frame % FramesPerLook != 0) return;
        // The hill is kept between looks and searched for again only when it is gone or can no
        // longer be captured.
        if (hill == null || !hill.Captureable) hill = Find.All<TheHill>().Find(static one => one.Captureable);
        if (hill == null) return;
        var isEmpty = true;
        foreach (var life in line.Living) isEmpty &= Vector3.Distance(life.Place, hill.Transform.Position) > Near;
        // An owner settles it, wherever the players stand; the distance only tells an empty hill
        // from a disputed one.
        line.Tally.Add(hill.currentOwner != null ? Held : isEmpty ? Empty : Disputed);
    }

    public override string Column(MatchPlan plan, Tally tally) => $"hill held {Share(tally, Held):0%}, disputed {Share(tally, Disputed):0%}";

    public override IEnumerable<Fault> Judge(MatchPlan plan, Tally tally)
    {
        if (plan.Stage is not (Arena.Key or Towers.Key)) yield break;
        if (Share(tally, Held) < LeastHeld) yield return new Fault($"somebody holds the hill alone for less than {LeastHeld:0%} of the time");
        // Of ten rounds, four that end before the timer are a fault, and five are not.
        if (plan.Players == 4 && tally.Count(RoundsEnd.InTime) * 2 < tally.Count(RoundsEnd.Lengths))
            yield return new Fault("the clock ends most matches of four");
    }

    /// <summary>
    /// With 45 looks held, 30 disputed and 25 empty, the share held is 45%. The lower bound of 1
    /// avoids a division by zero when there was no look.
    /// </summary>
    static double Share(Tally tally, string name) =>
        tally.Count(name) / Math.Max(1.0, tally.Count(Held) + tally.Count(Disputed) + tally.Count(Empty));
}
