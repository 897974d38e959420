using KZ.Networking.Components.Client;

namespace KZ.Content;

/// <summary>On what keeps the stage in the picture: once the round is decided it counts for little, so the camera can close in.</summary>
[Needs(typeof(CMTargetObject))]
sealed class GiveWayToWinners : Component
{
    /// <summary>The weight that stays holds the camera when the winners fall off, too.</summary>
    const float Seconds = 2, WeightLeft = 0.1f;

    protected override void OnEnabled() => KZClientGameRoundEventHandler.PreRoundEndEvent += OnRoundDecided;
    protected override void OnDisabled() => KZClientGameRoundEventHandler.PreRoundEndEvent -= OnRoundDecided;

    void OnRoundDecided()
    {
        if (CMTargetGroupPool.HasInstance && Get<CMTargetObject>()!.TrackedObject is { } tracked) Run(Fade(tracked));
    }

    static IEnumerator<Wait> Fade(CMTrackedObject tracked)
    {
        var weight = new AnimFloat(tracked.Weight);
        weight.AnimateTo(WeightLeft, Seconds);
        while (weight.animating)
        {
            tracked.Weight = weight.Update();
            CMTargetGroupPool.Instance!.Refresh(tracked);
            yield return Wait.NextFrame;
        }
    }
}
