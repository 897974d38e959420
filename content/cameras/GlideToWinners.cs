using KZ.Networking.Components.Client;

namespace KZ.Content;

/// <summary>
/// Lets the camera glide nearer once a round is decided. The least distance drops at that moment, and the picture would jump.
/// </summary>
[Needs(typeof(KerfuffleZooGroupComposer))]
sealed class GlideToWinners : Component
{
    const float SmoothTime = 1.2f;

    protected override void OnEnabled() => KZClientGameRoundEventHandler.PreRoundEndEvent += OnRoundDecided;
    protected override void OnDisabled() => KZClientGameRoundEventHandler.PreRoundEndEvent -= OnRoundDecided;

    void OnRoundDecided() => Run(Approach(Get<KerfuffleZooGroupComposer>()!, Get<OffsetFollow>()!));

    static IEnumerator<Wait> Approach(KerfuffleZooGroupComposer framing, OffsetFollow follow)
    {
        var distance = framing.m_MinimumDistance;
        var speed = 0f;
        while (true)
        {
            distance = Maths.SmoothDamp(distance, framing.WantedDistance, ref speed, SmoothTime, Clock.Delta);
            framing.m_MaxDollyIn = follow.Offset.Length() - distance;
            yield return Wait.NextFrame;
        }
    }
}
