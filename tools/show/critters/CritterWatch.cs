using KZ.Content;
using KZ.FSM.Bird;
using Voriz;

namespace KZ.Show;

/// <summary>On a guest: tells on the console what its gulls do, which mice are out, and how far a bruiser is from the critter that holds it.</summary>
sealed class CritterWatch : Component
{
    /// <summary>Seconds after a grab at which the gap is measured.</summary>
    const float Settling = 0.5f;

    readonly Dictionary<Component, string> told = [];

    protected override void OnStarted() => Repeat(Look, 0.1f, 0.1f);

    void Look()
    {
        foreach (var arm in Find.All<TentacleShow>()) Tell(arm, "tentacle", arm.Holds ? "holds" : "", arm.Holds);
        foreach (var mouse in Find.All<RatActor>()) Tell(mouse, "mouse", mouse.isOut ? "is out" : told.ContainsKey(mouse) ? "awake" : "", holds: false);
        foreach (var gull in Find.All<BirdFSM>()) Tell(gull, "gull", gull.StateName, gull.currentState is CarryActorState);
    }

    void Tell(Component critter, string kind, string what, bool holds)
    {
        if (told.GetValueOrDefault(critter, "") == what) return;
        Console.WriteLine($": {kind} {told[critter] = what}");
        if (holds) Later(() => Console.WriteLine(FormattableString.Invariant($": gap {Gap(critter)}")), Settling);
    }

    static float Gap(Component critter) => critter.GetAllInChildren<Collider>().Where(static own => !own.Trigger)
        .SelectMany(static own => Actor.CachedActors.SelectMany(static actor => actor.GetAllInChildren<Collider>())
            .Select(part => part.ClosestPoint(own.Transform.Position)).Select(point => Vector3.Distance(point, own.ClosestPoint(point))))
        .DefaultIfEmpty(float.NaN).Min();
}
