namespace Audio;

/// <summary>Plays the sounds of machinery and critters.</summary>
public static class AudioDataPlaying
{
    /// <summary>Plays one of the clips as an effect that follows an object. Returns the clip, or null when there is none.</summary>
    /// <param name="volume">Replaces the volume of the sound data.</param>
    public static AudioClip? PlayAt(this GeneralAudioData? sound, Transform at, float minDistance = 10, float? volume = null)
    {
        if (sound == null || sound.GetClip() is var take && !take) return null;
        if (AudioController.HasInstance)
        {
            AudioController.Instance.Play3DAt(take.clip, at, volume: volume ?? take.volume, pitch: take.pitch, minDistance: minDistance,
                maxDistance: 50, mixerGroup: StageSound.GroupOf(AudioMixerController.MixerGroup.SFX));
        }
        return take.clip;
    }
}
