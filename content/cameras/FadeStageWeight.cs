using KZ.Networking.Components.Client;

namespace KZ.Content;

/// <summary>
/// Reduces the weight of the stage in the picture once a round is decided, so that the camera can close in on the winners.
/// </summary>
[Needs(typeof(CMTargetObject))]
sealed class FadeStageWeight : Component
{
    /// <summary>The time of the fade, and the weight that is left. It holds the camera when the winners fall off, too.</summary>
    const float Seconds = 2, WeightLeft = 0.1f;

    /// <summary>Whether the fade comes when the round begins, for a thing that players only have to see until then.</summary>
    public bool AtStart { get; set; }

    protected override void OnEnabled()
    {
        if (AtStart) KZClientGameRoundEventHandler.RoundStartEvent += Begin;
        else KZClientGameRoundEventHandler.PreRoundEndEvent += Begin;
    }

    protected override void OnDisabled()
    {
        KZClientGameRoundEventHandler.RoundStartEvent -= Begin;
        KZClientGameRoundEventHandler.PreRoundEndEvent -= Begin;
    }

    void Begin()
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
