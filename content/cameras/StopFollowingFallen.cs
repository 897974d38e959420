using Voriz;

namespace KZ.Content;

/// <summary>
/// Lies on a bruiser's camera target, and stops it when the bruiser falls, is flung away or dies. So the picture stays with those who
/// fight. A bruiser that lands alive is followed again.
/// </summary>
[Needs(typeof(CMTargetObject))]
sealed class StopFollowingFallen : Component
{
    /// <summary>
    /// The speed from which a bruiser counts as falling. Nobody runs so fast, and the first 1.6 m of a fall are still seen.
    /// </summary>
    const float Fast = 8;

    /// <summary>The upward speed from which a bruiser is not lost yet, as the big wheel and the wind bring people back.</summary>
    const float Rising = 2;

    Vector3 left;

    protected override void OnFrame()
    {
        var target = Get<CMTargetObject>()!;
        if (target.Actor.Live() is not { } actor) return;
        if (target.UpdateTarget) left = Transform.DrawnPosition;
        target.UpdateTarget = actor.actorState switch
        {
            Actor.ActorState.Dead => false,
            Actor.ActorState.Drive => true,
            _ => actor.bodyHandeler.Chest.PartRigidbody!.Velocity is var speed && (speed.LengthSquared() < Fast * Fast || speed.Y > Rising),
        };
        // The target is a child of the chest, and would move along, also in the frame in which it begins to follow again.
        Transform.PlaceDrawn(left);
    }
}
