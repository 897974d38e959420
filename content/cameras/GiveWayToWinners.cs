using KZ.Core;
using KZ.Networking.Components.Client;
using Voriz;

namespace KZ.Content;

/// <summary>
/// On what keeps the stage in the picture: once the round is decided it counts for little, so the camera glides in. When nobody
/// is left, or the winner goes down as well, it leads the camera to whoever fell last.
/// </summary>
[Needs(typeof(CMTargetObject))]
sealed class GiveWayToWinners : Component
{
    /// <summary>The weight that stays holds the camera when the winners fall off, too.</summary>
    const float Seconds = 2, WeightLeft = 0.1f;

    const float SmoothTime = 0.8f, DeepestGround = 60, BodyRadius = 1, Rim = 2, FarthestFollowed = 24, RoomForCamera = 14;

    static int Ground => Physics.SeenLayers & ~Layers.Mask("Actor");

    Actor? last;
    bool decided, shows;
    Vector3 centre;

    public KerfuffleZooGroupComposer Framing { get; set; } = null!;

    protected override void OnEnabled() => KZClientGameRoundEventHandler.PreRoundEndEvent += OnRoundDecided;
    protected override void OnDisabled() => KZClientGameRoundEventHandler.PreRoundEndEvent -= OnRoundDecided;

    protected override void OnFrame()
    {
        var actors = Actor.CachedActors;
        var framesAll = CMTargetGroupHandler.HasInstance && CMTargetGroupHandler.Instance!.TrackAI;
        for (var i = 0; i < actors.Count; i++)
        {
            if ((actors[i].IsAI && !framesAll) || actors[i].actorState == Actor.ActorState.Dead) continue;
            last = actors[i];
            return;
        }
        if (!decided || last == null || Get<CMTargetObject>() is not { TrackedObject: { } tracked } target) return;
        if (shows)
        {
            // A road or a canyon that runs past would carry the camera off to where it ends.
            var carried = last.bodyHandeler.Chest.Position - centre;
            if ((carried with { Y = 0 }).Length() > FarthestFollowed) target.UpdateTarget = false;
            return;
        }
        shows = true;
        centre = Transform.Position;
        var chest = last.bodyHandeler.Chest;
        // Between the walls of a pit the camera would stand in one of them.
        if (ToCamera() is { } way && Physics.Ray(chest.Position + Vector3.UnitY, way, out _, RoomForCamera, Ground)) return;
        if (Physics.Ray(chest.Position, -Vector3.UnitY, out _, DeepestGround, Ground))
        {
            target._ToTrack = chest.PartTransform;
            tracked.Radius = BodyRadius;
            Update(tracked);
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

    void OnRoundDecided()
    {
        decided = true;
        Run(Approach());
        if (CMTargetGroupPool.HasInstance && Get<CMTargetObject>()!.TrackedObject is { } tracked) Run(Fade(tracked));
    }

    /// <summary>The stage's least distance falls away at once, and the picture would jump by that.</summary>
    IEnumerator<Wait> Approach()
    {
        var (distance, speed) = (Framing.m_MinimumDistance, 0f);
        while (Framing != null && Framing.Get<OffsetFollow>().Live() is { } follow)
        {
            distance = Maths.SmoothDamp(distance, Framing.WantedDistance, ref speed, SmoothTime, Clock.Delta);
            Framing.m_MaxDollyIn = follow.Offset.Length() - distance;
            yield return Wait.NextFrame;
        }
    }

    IEnumerator<Wait> Fade(CMTrackedObject tracked)
    {
        var weight = new AnimFloat(tracked.Weight);
        weight.AnimateTo(WeightLeft, Seconds);
        while (weight.animating)
        {
            tracked.Weight = weight.Update();
            Update(tracked);
            yield return Wait.NextFrame;
        }
    }

    static void Update(CMTrackedObject tracked)
    {
        if (!CMTargetGroupPool.HasInstance) return;
        foreach (var record in CMTargetGroupPool.Instance!.ActiveTargetGroups)
            foreach (ref var member in record.group.Members.AsSpan())
                if (member.Transform == tracked.Target) member = member with { Weight = tracked.Weight, Radius = tracked.Radius };
    }
}
