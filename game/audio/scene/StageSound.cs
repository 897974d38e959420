using static Audio.AudioMixerController;

namespace Audio;

/// <summary>Helpers for the sounds of a stage.</summary>
public static class StageSound
{
    static Dice? dice;

    /// <summary>Random numbers for sounds. They are separate from the match's, which must not depend on what a machine plays.</summary>
    public static Dice Dice => dice ??= Dice.Own(nameof(StageSound));

    public static AudioClip? AnyOf(AudioClip[] clips) => clips.Length > 0 ? Dice.Pick(clips) : null;

    public static AudioGroup? GroupOf(MixerGroup group) => AudioMixerController.Instance.Live()?.GetMixerGroup(group);

    /// <summary>Plays an effect that is heard across the whole stage.</summary>
    public static void PlayEffect(AudioClip? clip, Vector3 position, float volume, float pitch, Transform? follows = null)
    {
        if (clip == null || !AudioController.HasInstance) return;
        AudioController.Instance.Play3DAt(clip, position, follows, volume: volume, pitch: pitch, minDistance: 10, maxDistance: 200,
            mixerGroup: GroupOf(MixerGroup.SFX));
    }

    /// <summary>Sets the volume of a source outside the pool, scaled by the player's volume levels.</summary>
    public static void SetVolume(AudioSource source, float volume)
    {
        if (AudioController.HasInstance) AudioController.Instance.SetAudiosourceVolume(VolumeLevels.SoundType.SFX, volume, source);
        else source.Volume = volume;
    }

    /// <summary>
    /// Stops the pooled source that plays at an object, without its completion callback, and clears the reference. A source that the pool
    /// has lent to another sound is left alone.
    /// </summary>
    public static void Release(ref PooledAudioSource? slot, Transform? at)
    {
        if (slot is not null && ReferenceEquals(slot.target, at))
        {
            slot.onComplete = null;
            slot.audioSource.Stop();
        }
        slot = null;
    }

    public static void ResetStatics() => dice = null;
}
