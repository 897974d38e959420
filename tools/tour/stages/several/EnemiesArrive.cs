/*
 * Notes each computer fighter with its spawn time and on every step settles those who have
 * arrived, as the subclass's HasArrived decides, or whose time is up, with 1 or 0. Late ones who
 * were hit or held on the way get a second entry under a key of its own.
 */
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>How many enemies of a stage's waves find their way to the fighting ground in time.</summary>
/// <param name="where">Reads after "19 of 20".</param>
abstract class EnemiesArrive(string stage, string where, float seconds) : Check
{
    readonly List<(Life Life, double Since)> onTheirWay = [];
    readonly HashSet<Life> met = [];

    string LateAndMet => where + ", met on the way";

    public override Place Order => Place.Stage;

    public override bool Suits(MatchPlan plan) => plan.Stage == stage && plan.Mode == GameModeEnum.Waves;

    /// <summary>
    /// A subclass can narrow the group by passing on only some lives, as TrawlerStairs does.
    /// </summary>
    public override void Spawned(Line line, Life life)
    {
        if (life.IsComputer) onTheirWay.Add((life, Clock.Now));
    }

    public override void Step(Line line)
    {
        // An enemy whose actor is gone before it is settled leaves without a tally.
        onTheirWay.RemoveAll(static enemy => enemy.Life.Actor == null);
        for (var i = onTheirWay.Count - 1; i >= 0; i--)
        {
            var (enemy, since) = onTheirWay[i];
            var arrived = HasArrived(enemy);
            if (enemy.WasHit || enemy.IsHeld) met.Add(enemy);
            // An enemy that arrives on the very step its time runs out still counts as arrived.
            if (!arrived && Clock.Now - since < seconds) continue;
            line.Tally.Add(where, arrived ? 1 : 0);
            // Remove comes first so that the enemy leaves the set whether it arrived or not.
            if (met.Remove(enemy) && !arrived) line.Tally.Add(LateAndMet);
            onTheirWay.RemoveAt(i);
        }
    }

    public override string Column(MatchPlan plan, Tally tally) => $"{tally.Sum(where)} of {tally.Count(where)} {where} in {seconds} s"
        + (tally.Count(LateAndMet) > 0 ? $" ({tally.Count(LateAndMet)} of the late ones were hit or held on the way)" : "");

    protected abstract bool HasArrived(Life enemy);
}
