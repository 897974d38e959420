namespace Audio;

/// <summary>A clip with the volume and pitch to play it at. Converts to true when there is a clip.</summary>
public readonly record struct AudioDataResult(AudioClip? clip, float volume, float pitch)
{
    public static implicit operator bool(AudioDataResult result) => result.clip != null;
}

/// <summary>The clips of a sound, and the ranges from which volume and pitch are chosen each time.</summary>
public sealed class GeneralAudioData : Asset
{
    public AudioClip[] clips = [];
    public float minVolumeModifier = 1, maxVolumeModifier = 1;
    public float minPitchModifier = 0.8f, maxPitchModifier = 1.2f;

    public AudioDataResult GetClip() => new(
        StageSound.AnyOf(clips),
        StageSound.Dice.Range(minVolumeModifier, maxVolumeModifier),
        StageSound.Dice.Range(minPitchModifier, maxPitchModifier));
}
