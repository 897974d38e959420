using Audio;

namespace Brightquill.Scripts.Audio.ScriptableObjects;

/// <summary>A sound effect whose volume and pitch stray by up to an offset.</summary>
public class SoundEffectData
{
    public AudioClip[] AudioClips = [];
    public float Volume = 1, VolumeRandomOffset, Pitch = 1, PitchRandomOffset;

    /// <summary>For those who play it themselves: <see cref="Play"/> has distances of its own.</summary>
    public float MaxDistance = 500;

    public float RandomVolume { get => GetOffset(Volume, VolumeRandomOffset); set => Volume = value; }
    public float RandomPitch { get => GetOffset(Pitch, PitchRandomOffset); set => Pitch = value; }

    public static float GetOffset(float value, float range) => range > 0 ? StageSound.Dice.Range(value - range, value + range) : value;

    public AudioClip? RandomAudioClip() => StageSound.AnyOf(AudioClips);

    public virtual void Play(Vector3 position, Transform? transform) =>
        StageSound.PlayEffect(RandomAudioClip(), position, RandomVolume, RandomPitch, transform);
}
