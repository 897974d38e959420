using KZ.Core;
using KZ.Networking.Components.Client;
using Voriz;

namespace KZ.Content;

/// <summary>On what keeps the stage in the picture: when nobody is left, or the winner goes down as well, it leads the camera to whoever fell last.</summary>
[Needs(typeof(CMTargetObject))]
sealed class LookAfterTheFallen : Component
{
    const float DeepestGround = 60, BodyRadius = 1, Rim = 2, FarthestFollowed = 24, RoomForCamera = 14;

    Actor? last;
    bool decided, shows;
    Vector3 centre;

    static int Ground => Physics.SeenLayers & ~Layers.Mask("Actor");

    protected override void OnEnabled() => KZClientGameRoundEventHandler.PreRoundEndEvent += OnRoundDecided;
    protected override void OnDisabled() => KZClientGameRoundEventHandler.PreRoundEndEvent -= OnRoundDecided;

    protected override void OnFrame()
    {
        if (FindStanding().Live() is { } standing) last = standing;
        else if (decided && last != null && Get<CMTargetObject>() is { TrackedObject: { } tracked } target) Show(last.bodyHandeler.Chest, target, tracked);
    }

    void OnRoundDecided() => decided = true;

    static Actor? FindStanding()
    {
        var framesAll = CMTargetGroupHandler.HasInstance && CMTargetGroupHandler.Instance!.TrackAI;
        foreach (var actor in Actor.CachedActors)
            if ((!actor.IsAI || framesAll) && actor.actorState != Actor.ActorState.Dead) return actor;
        return null;
    }

    void Show(BodyPart chest, CMTargetObject target, CMTrackedObject tracked)
    {
        if (shows)
        {
            // A road or a canyon that runs past would carry the camera off to where it ends.
            if (((chest.Position - centre) with { Y = 0 }).Length() > FarthestFollowed) target.UpdateTarget = false;
            return;
        }
        shows = true;
        centre = Transform.Position;
        // Between the walls of a pit the camera would stand in one of them.
        if (ToCamera() is { } way && Physics.Ray(chest.Position + Vector3.UnitY, way, out _, RoomForCamera, Ground)) return;
        if (Physics.Ray(chest.Position, -Vector3.UnitY, out _, DeepestGround, Ground))
        {
            target._ToTrack = chest.PartTransform;
            tracked.Radius = BodyRadius;
            if (CMTargetGroupPool.HasInstance) CMTargetGroupPool.Instance!.Refresh(tracked);
            return;
        }
        // Who falls for ever has gone through a hole or a cloud, and that is what there is to see.
        target._ToTrack = new GameObject("Where the last one went").Transform;
        target._ToTrack.Position = chest.Position + new Vector3(0, Rim, 0);
    }

    /// <summary>The way from what is looked at to the camera, or null while none has been chosen.</summary>
    static Vector3? ToCamera() =>
        GlobalCamera.Current.Live()?.CameraScriptRef.Live() is { } angles && angles._CurrentIndex < angles.Offsets.Count
            ? Maths.Direction(angles.Offsets[angles._CurrentIndex].TargetOffset) : null;
}
