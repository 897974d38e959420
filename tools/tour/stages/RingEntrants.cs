/*
 * Lists the fighters who spawn beyond the gangway's line and watches each until it comes down,
 * then tallies an entrant and, if it is within the ropes, an entrant inside. Judge compares the
 * two counts.
 */
using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>Of twenty who leave the ring's gangway, nineteen must come down inside the ropes.</summary>
sealed class RingEntrants : Check
{
    const string Entered = "entrant", Inside = "entrant inside";
    const float Gangway = 6, Ropes = 4.5f, Landed = 1.1f;

    readonly List<Life> waiting = [];

    public override Place Order => Place.Stage;

    public override bool Suits(MatchPlan plan) => plan is { Stage: Ring.Key, Mode: GameModeEnum.Rumble or GameModeEnum.BigFight };

    public override void Spawned(Line line, Life life)
    {
        if (life.Place.Z > Gangway) waiting.Add(life);
    }

    public override void Step(Line line)
    {
        // Runs backwards so that RemoveAt does not shift entries still to be visited.
        for (var i = waiting.Count - 1; i >= 0; i--)
        {
            if (waiting[i].Actor != null)
            {
                var at = waiting[i].Place;
                // Waits while the fighter is in the air or on the gangway; one beyond the line but
                // at -1 or lower has fallen off and counts as a miss.
                if (at.Y > Landed || at is { Z: > Gangway, Y: > -1 }) continue;
                line.Tally.Add(Entered);
                if (Math.Max(MathF.Abs(at.X), MathF.Abs(at.Z)) < Ropes) line.Tally.Add(Inside);
            }
            waiting.RemoveAt(i);
        }
    }

    public override string Column(MatchPlan plan, Tally tally) => $"{tally.Count(Inside)} of {tally.Count(Entered)} entrants land inside";

    /// <summary>
    /// One miss is allowed however few the entrants: of 20, one may miss and two are a fault; of
    /// 40, two may.
    /// </summary>
    public override IEnumerable<Fault> Judge(MatchPlan plan, Tally tally) =>
        tally.Count(Entered) - tally.Count(Inside) > Math.Max(1, tally.Count(Entered) / 20) ? [new Fault("entrants miss the ring")] : [];
}
