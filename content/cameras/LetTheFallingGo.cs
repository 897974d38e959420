using Voriz;

namespace KZ.Content;

/// <summary>
/// On a bruiser's camera target: it stays behind when its bruiser falls, is flung away or dies, so that the picture stays with
/// those who fight. Whoever lands and lives is followed again.
/// </summary>
[Needs(typeof(CMTargetObject))]
sealed class LetTheFallingGo : Component
{
    /// <summary>Nobody runs so fast. A fall is by then 1.6 m deep, so its beginning is seen.</summary>
    const float Fast = 8;

    /// <summary>Who rises so fast is not lost yet: the big wheel and the wind bring people back.</summary>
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
        // It hangs on the chest, and would go along.
        if (!target.UpdateTarget) Transform.PlaceDrawn(left);
    }
}
