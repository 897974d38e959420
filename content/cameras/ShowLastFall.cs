using KZ.Networking.Components.Client;
using KZ.Networking.Utils;
using Voriz;

namespace KZ.Content;

/// <summary>
/// Leads the camera to the place where the last bruiser was lost, when nobody is left or the winner falls as well. If a rival whom a
/// player dropped is still standing, it leads there instead: no target group has such a rival.
/// </summary>
[Needs(typeof(CMTargetObject))]
sealed class ShowLastFall : Component
{
    /// <summary>A bruiser this far below the point where the camera stopped following has fallen off the stage.</summary>
    const float Fallen = 1;

    /// <summary>A body this far from that point has been carried away, as on a road that runs on.</summary>
    const float CarriedOff = 6;

    /// <summary>The radius around that place that is shown, in metres. Nobody is there, so the stage has to fill the picture.</summary>
    const float Around = 5;

    /// <summary>The seconds in which the picture widens to that.</summary>
    const float Seconds = 1;

    Actor? last;
    bool decided;

    protected override void OnEnabled() => KZClientGameRoundEventHandler.PreRoundEndEvent += OnRoundDecided;
    protected override void OnDisabled() => KZClientGameRoundEventHandler.PreRoundEndEvent -= OnRoundDecided;

    // Runs late in the frame, after the bruisers' own camera targets have moved.
    protected override void OnLateFrame()
    {
        if (FindLiving(dropped: false).Live() is { } standing) last = standing;
        else if (decided && Get<CMTargetObject>() is { TrackedObject: { } tracked } target)
        {
            if (FindLiving(dropped: true).Live() is { } rival) Show(rival.GetTrackingTransform(), target, tracked);
            else if (last != null) Show(PlaceOfFall(last), target, tracked);
        }
    }

    void OnRoundDecided() => decided = true;

    static Actor? FindLiving(bool dropped)
    {
        var framesAll = CMTargetGroupHandler.HasInstance && CMTargetGroupHandler.Instance!.TrackAI;
        foreach (var actor in Actor.CachedActors)
            if ((!actor.IsAI || framesAll) && actor.actorState != Actor.ActorState.Dead && (KZNetUtils.GetBruiserForActor(actor) is null) == dropped)
                return actor;
        return null;
    }

    static Transform PlaceOfFall(Actor lost)
    {
        var edge = lost.GetTrackingTransform().DrawnPosition;
        var body = lost.bodyHandeler.Chest.PartTransform.DrawnPosition;
        var place = new GameObject("Where the last one was lost").Transform;
        place.Position = body.Y < edge.Y - Fallen || Vector3.Distance(body, edge) > CarriedOff ? edge : body;
        return place;
    }

    void Show(Transform place, CMTargetObject target, CMTrackedObject tracked)
    {
        target._ToTrack = place;
        Run(Widen(tracked));
        Enabled = false;
    }

    static IEnumerator<Wait> Widen(CMTrackedObject tracked)
    {
        var radius = new AnimFloat(tracked.Radius);
        radius.AnimateTo(Around, Seconds);
        while (radius.animating && CMTargetGroupPool.HasInstance)
        {
            tracked.Radius = radius.Update();
            CMTargetGroupPool.Instance!.Refresh(tracked);
            yield return Wait.NextFrame;
        }
    }
}
