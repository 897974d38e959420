using KZ.Networking.Components.Client;
using Voriz;

namespace KZ.Content;

/// <summary>Leads the camera to the place where the last bruiser was lost, when nobody is left or the winner falls as well.</summary>
[Needs(typeof(CMTargetObject))]
sealed class ShowLastFall : Component
{
    /// <summary>A bruiser this far below the point where the camera stopped following has fallen off the stage.</summary>
    const float Fallen = 1;

    /// <summary>The radius around that place that is shown, in metres.</summary>
    const float Around = 2;

    Actor? last;
    bool decided;

    protected override void OnEnabled() => KZClientGameRoundEventHandler.PreRoundEndEvent += OnRoundDecided;
    protected override void OnDisabled() => KZClientGameRoundEventHandler.PreRoundEndEvent -= OnRoundDecided;

    // Runs late in the frame, after the bruisers' own camera targets have moved.
    protected override void OnLateFrame()
    {
        if (FindLiving().Live() is { } standing) last = standing;
        else if (decided && last != null && Get<CMTargetObject>() is { TrackedObject: { } tracked } target) Show(last, target, tracked);
    }

    void OnRoundDecided() => decided = true;

    static Actor? FindLiving()
    {
        var framesAll = CMTargetGroupHandler.HasInstance && CMTargetGroupHandler.Instance!.TrackAI;
        foreach (var actor in Actor.CachedActors)
            if ((!actor.IsAI || framesAll) && actor.actorState != Actor.ActorState.Dead) return actor;
        return null;
    }

    void Show(Actor lost, CMTargetObject target, CMTrackedObject tracked)
    {
        var (edge, body) = (lost.GetTrackingTransform().DrawnPosition, lost.bodyHandeler.Chest.PartTransform.DrawnPosition);
        target._ToTrack = new GameObject("Where the last one was lost").Transform;
        target._ToTrack.Position = body.Y < edge.Y - Fallen ? edge : body;
        tracked.Radius = Around;
        if (CMTargetGroupPool.HasInstance) CMTargetGroupPool.Instance!.Refresh(tracked);
        Enabled = false;
    }
}
