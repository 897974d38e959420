using Audio;
using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>
/// Plays a sound each time its object has moved a certain distance. It watches the pose that is seen, so nothing is synced.
/// </summary>
sealed class Creaking : Component
{
    /// <summary>The least seconds between two sounds, or a fast fall would purr.</summary>
    const float LeastGap = 0.18f;

    AudioClip[] clips = [];
    Vector3 heardAt;
    double next;

    public string Sound { get; set; } = "";
    public float Every { get; set; }
    public float Pitch { get; set; }

    protected override void OnStarted() => (clips, heardAt) = ([.. SoundContent.Clips(Sound).Select(take => take.Copy(Pitch))], Transform.Position);

    protected override void OnFrame()
    {
        if (Clock.Now < next || Vector3.Distance(Transform.Position, heardAt) < Every) return;
        heardAt = Transform.Position;
        next = Clock.Now + LeastGap;
        StageSound.PlayEffect(StageSound.AnyOf(clips), heardAt, 0.4f, pitch: 1);
    }
}
