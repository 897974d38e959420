using static Audio.AudioMixerController;

namespace Audio;

/// <summary>What the sounding things of a stage share.</summary>
public static class StageSound
{
    static Dice? dice;

    /// <summary>Their own, so that what a machine hears never changes its match.</summary>
    public static Dice Dice => dice ??= Dice.Own(nameof(StageSound));

    public static AudioClip? AnyOf(AudioClip[] clips) => clips.Length > 0 ? Dice.Pick(clips) : null;

    public static AudioGroup? GroupOf(MixerGroup group) => AudioMixerController.Instance.Live()?.GetMixerGroup(group);

    /// <summary>An effect that is heard across the whole stage.</summary>
    public static void PlayEffect(AudioClip? clip, Vector3 position, float volume, float pitch, Transform? follows = null)
    {
        if (clip == null || !AudioController.HasInstance) return;
        AudioController.Instance.Play3DAt(clip, position, follows, volume: volume, pitch: pitch, minDistance: 10, maxDistance: 200,
            mixerGroup: GroupOf(MixerGroup.SFX));
    }

    /// <summary>Sets the volume of a source that a machine holds itself, as far as the player's levels allow.</summary>
    public static void SetVolume(AudioSource source, float volume)
    {
        if (AudioController.HasInstance) AudioController.Instance.SetAudiosourceVolume(VolumeLevels.SoundType.SFX, volume, source);
        else source.Volume = volume;
    }

    /// <summary>Stops and forgets the slot that plays at an object, without its completion. One that has been lent anew plays on.</summary>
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
