using Audio;

/// <summary>The two engine sounds that every crane has: one for the jib, one for the deck.</summary>
static class CraneSounds
{
    const float FullVolumeDistance = 50;

    /// <summary>Starts a sound loop at volume 0. Null without a clip or a free source.</summary>
    public static PooledAudioSource? Start(GeneralAudioData? data, Transform at) =>
        data != null && AudioController.HasInstance && data.GetClip() is var take
            ? AudioController.Instance.Play3DAt(take.clip, at, loop: true, volume: 0, pitch: take.pitch, minDistance: FullVolumeDistance,
                maxDistance: FullVolumeDistance)
            : null;

    public static void FollowJib(PooledAudioSource? loop, Body? jib)
    {
        if (jib != null && MathF.Abs(jib.Spin.Z) + 0.5f is var effort) Tune(loop, effort, effort);
    }

    public static void FollowDeck(PooledAudioSource? loop, Body? deck)
    {
        if (deck != null && MathF.Abs(deck.Spin.Y) is var spin) Tune(loop, spin / 2 + 0.2f, spin + 0.2f);
    }

    static void Tune(PooledAudioSource? loop, float pitch, float volume)
    {
        if (loop is null) return;
        loop.audioSource.Pitch = pitch;
        loop.volume = volume;
        StageSound.SetVolume(loop.audioSource, volume);
    }
}
