/*
 * Follows each tentacle from step to step: an arm that goes for a bruiser enters a set, and leaves
 * it with a tally of 1 when it holds somebody or 0 when it stops hunting. A hold also stamps the
 * held actor with the time, and a death during a round tallies 1 if that stamp is under 5 seconds
 * old.
 */
using KZ.Content;
using Voriz;

namespace KZ.Tour;

/// <summary>The aquarium's joke: how many attacks on a bruiser take hold, and how many of the dead had been in a tentacle.</summary>
sealed class OctopusGrabs : Check
{
    const string Attack = "tentacle's attack", Dead = "death after a tentacle";

    /// <summary>Seconds for which a death counts as the tentacle's.</summary>
    const double Aftermath = 5;

    readonly Dictionary<Actor, double> lastHeld = [];
    readonly HashSet<TentacleController> attacking = [];
    List<TentacleController> arms = [];

    public override Place Order => Place.Stage;

    public override bool Suits(MatchPlan plan) => plan.Stage == Aquarium.Key;

    public override void RoundBegan(Line line)
    {
        arms = Find.All<TentacleController>();
        // An attack still open when the next round begins is dropped without a tally.
        attacking.Clear();
    }

    public override void Step(Line line)
    {
        foreach (var arm in arms.Where(static arm => arm != null))
        {
            var held = arm.GrabbedObject.Live()?.GetInParents<Actor>().Live();
            if (held != null) lastHeld[held] = Clock.Now;
            var hunts = arm.RootSegment is { state: TentacleControllerState.AttackingTarget, rootTargetPos.Y: > Tentacle.Hidden };
            if (held != null || !hunts)
            {
                // Remove is true only for an arm seen attacking before, so a hold that lasts many
                // steps is tallied once.
                if (attacking.Remove(arm)) line.Tally.Add(Attack, held != null ? 1 : 0);
            }
            else if (arm.targetedTarget.Live()?.GetInParents<Actor>() != null)
            {
                // Only a target that belongs to an actor opens an attack; hunting anything else
                // adds no entry.
                attacking.Add(arm);
            }
        }
    }

    public override void Died(Line line, Life life)
    {
        if (line.InRound) line.Tally.Add(Dead, lastHeld.TryGetValue(life.Actor, out var when) && Clock.Now - when < Aftermath ? 1 : 0);
    }

    public override string Column(MatchPlan plan, Tally tally) =>
        $"{tally.Sum(Attack)} of {tally.Count(Attack)} attacks take hold, {tally.Sum(Dead)} of {tally.Count(Dead)} dead were held";
}
