/*
 * Names a cause for each death as it happens and adds it to the tally, with a second entry if
 * nobody had hit or held the victim. A player's death before the pilots have begun fails the line
 * at once. What is printed and judged later comes from the tally alone, where the causes are found
 * again by the beginning of their names.
 */
using KZ.Game.PlayArea;

namespace KZ.Tour;

/// <summary>Counts the causes of death. In a fight somebody must die, but nobody while the pilots keep their hands off.</summary>
sealed class Deaths : Check
{
    /// <summary>
    /// The last two names must not begin with the first, or Under(By) would count an unaided death
    /// twice.
    /// </summary>
    const string By = "death by ", Unaided = "death unaided", OfComputer = "death of the computer's";

    /// <summary>The furthest that any part of a bruiser is from its hips.</summary>
    const float BodyReach = 1.5f;

    public override Place Order => Place.Deaths;

    public override void Died(Line line, Life life)
    {
        var cause = Cause(life);
        line.Tally.Add(By + cause);
        // This comes on top of the cause: a player's unaided death adds two entries but is one
        // death in the sum.
        if (!life.WasHit && !life.WasHeld) line.Tally.Add(life.IsComputer ? OfComputer : Unaided);
        if (!line.Pilots.HaveBegun && !life.IsComputer) line.Fail($"somebody died with hands off, by {cause} at {Where(life.Place)}");
    }

    public override string Column(MatchPlan plan, Tally tally) => string.Join(", ",
    [
        $"{tally.Under(By).Sum(static cause => cause.Count)} deaths",
        .. tally.Under(By).Select(static cause => $"{cause.Count} by {cause.Name}"),
        $"{tally.Count(Unaided)} unaided",
        .. tally.Count(OfComputer) is > 0 and var falls ? [$"{falls} of the computer's unaided"] : Array.Empty<string>(),
    ]);

    /// <summary>
    /// Any cause in the tally is enough, a computer's death included.
    /// </summary>
    public override IEnumerable<Fault> Judge(MatchPlan plan, Tally tally) =>
        IsNoFight(plan) || tally.Under(By).Any() ? [] : [new Fault("nothing was decided: nobody fell")];

    static bool IsNoFight(MatchPlan plan) => plan.IsAboutPoints || plan.IsPractice || plan is { Players: 1, HasRounds: false };

    /// <summary>
    /// The order decides: a kill volume within reach wins over having left the play area, and that
    /// over the last damage taken.
    /// </summary>
    static string Cause(Life life)
    {
        var touched = new Collider[4];
        // Of the volumes touched, at most four, the one whose surface is nearest to the body gives
        // the name.
        if (Physics.OverlapSphere(life.Place, BodyReach, touched, Layers.Mask("Kill Volume"), triggers: true) is > 0 and var count)
            return touched.Take(count).MinBy(volume => Vector3.Distance(volume.ClosestPoint(life.Place), life.Place))!.Name;
        if (PlayAreaCache.InPlayArea(life.Actor.bodyHandeler.Chest.Position) is null) return "leaving the play area";
        var status = life.Actor.statusHandeler;
        return status.hasDamageTypes && status.damageTypes[status.numOfDamageTypes - 1]._causer.Live() is { } causer ? causer.Name : "something else";
    }
}
