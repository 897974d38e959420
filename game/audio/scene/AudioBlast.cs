namespace Audio;

/// <summary>A sound that a part of a stage carries, and how far it is heard.</summary>
public sealed class AudioBlast
{
    public AudioClip[] clips = [];
    public float volume = 1, pitch = 1, minDistance = 1, maxDistance = 50;
}
