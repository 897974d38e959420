namespace Audio;

/// <summary>A sound of a part of a stage, and the distance at which it is heard.</summary>
public sealed class AudioBlast
{
    public AudioClip[] clips = [];
    public float volume = 1, pitch = 1, minDistance = 1, maxDistance = 50;
}
