namespace Audio;

/// <summary>Plays the sounds that machinery and critters carry.</summary>
public static class AudioDataPlaying
{
    /// <summary>Plays one take as an effect that follows a thing, and gives its clip; null when there is none.</summary>
    /// <param name="volume">In place of the record's own.</param>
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
