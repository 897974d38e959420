/*
 * Follows each shark through its states to tally breaches, landings and catches, and fails the run
 * when a hunt lasts too long. RoundBegan builds one Watch per shark, Step compares it with the
 * live shark, and Change records each new state. Died and HasLanded read what these have gathered.
 */
using KZ.Content;
using static SharkActor;

namespace KZ.Tour;

/// <summary>Counts the outcomes of the sharks' breaches, and fails when a shark is stuck in a hunt.</summary>
sealed class SharkHunts : Check
{
    const string Breaches = "breach", Lands = "breach lands", Takes = "breach takes", Drowns = "drowned by a shark";
    const double Longest = 30;

    sealed class Watch(SharkActor shark)
    {
        public readonly SharkActor Shark = shark;
        public State State;
        public double Since = Clock.Now;
        /// <summary>
        /// Breached outlasts the breaching state itself, so that a later landing or catch can still
        /// be credited to it; Landed keeps that landing from being counted twice.
        /// </summary>
        public bool Breached, Landed;
    }

    /// <summary>
    /// Buffer that HasLanded hands to each downward ray; it is read only when the ray reports a
    /// hit.
    /// </summary>
    readonly List<RayHit> below = [];
    List<Watch> watches = [];
    List<BuoyStageMechanics> floes = [];

    public override Place Order => Place.Stage;

    public override bool Suits(MatchPlan plan) => plan.Stage is Trawler.Key or Buoy.Key;

    public override void RoundBegan(Line line) =>
        (watches, floes) = (Find.All<SharkActor>().ConvertAll(static shark => new Watch(shark)), Find.All<BuoyStageMechanics>());

    public override void Step(Line line)
    {
        foreach (var watch in watches.Where(watch => line.InRound && watch.Shark != null))
        {
            var shark = watch.Shark;
            var neck = watch.Shark.neck.Position;
            // State changes go first, so the landing and time checks below work with the current
            // state's flags and start time.
            if (shark.currentState != watch.State) Change(line, watch);
            if (watch is { Breached: true, Landed: false } && HasLanded(shark))
            {
                watch.Landed = true;
                line.Tally.Add(Lands);
            }
            // Sleeping and searching may last any length of time; other states get 30 seconds from
            // their last change.
            if (watch.State is State.Sleeping or State.Searching || Clock.Now - watch.Since < Longest) continue;
            line.Fail($"a shark has been {watch.State} for {Longest} s, at {Where(neck)}");
            // The elapsed time becomes negative infinity, so the same stay fails only once; the
            // next change of state restarts the clock.
            watch.Since = double.PositiveInfinity;
        }
    }

    public override void Died(Line line, Life life)
    {
        // One death adds one at most, however many sharks are diving.
        if (watches.Exists(watch => watch.Shark != null && watch.State == State.Diving)) line.Tally.Add(Drowns);
    }

    public override string Column(MatchPlan plan, Tally tally) =>
        $"{tally.Count(Breaches)} breaches, {tally.Count(Lands)} {(plan.Stage == Buoy.Key ? "crack a floe" : "reach the deck")}, " +
        $"{tally.Count(Takes)} take somebody, {tally.Count(Drowns)} {Drowns}";

    /// <summary>Whether the shark is over the deck, or has just cracked a floe.</summary>
    bool HasLanded(SharkActor shark) =>
        floes.Exists(floe => floe.physicsIce.Live() is { GameObject.Active: true, Transform.LocalScale.X: > 0.9995f }
            && Vector3.Distance(floe.Transform.Position, shark.neck.Position) < 2) ||
        Physics.RayAll(shark.neck.Position, -Vector3.UnitY, below, 3, Ground.Stage) > 0
        && below.Exists(static hit => hit.Body.Live() is { Name: "Hull" });

    static void Change(Line line, Watch watch)
    {
        var shark = watch.Shark;
        watch.State = shark.currentState;
        watch.Since = Clock.Now;
        var breaches = watch.State == State.Breaching;
        if (breaches) line.Tally.Add(Breaches);
        // Breached must be read here, before the last line clears it for a dive.
        if (watch is { State: State.Diving, Breached: true } && shark.rigidbodyInMouth.Live()?.GetInParents<Voriz.Actor>() != null)
            line.Tally.Add(Takes);
        // Breaching sets the flag, retreating or diving clears it, and other states leave both
        // flags alone.
        if (watch.State is State.Breaching or State.Retreating or State.Diving) (watch.Breached, watch.Landed) = (breaches, false);
    }
}
