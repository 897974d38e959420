using Audio;

namespace KZ.Content;

/// <summary>Plays the sounds of kicks and bounces. They follow from the ball's motion, so guests hear them without a message.</summary>
[Needs(typeof(Football))]
sealed class BallSounds : Component
{
    /// <summary>Changes of speed within one step, in metres a second: the least that is heard, and that of a good kick.</summary>
    const float Faint = 4, Full = 12;

    const float Pause = 0.15f;

    readonly Dice dice = Dice.Own("thuds");
    Vector3 place, velocity;
    double quietUntil;

    public IReadOnlyList<AudioClip> Clips { get; set; } = [];

    protected override void OnStep()
    {
        var now = (Transform.Position - place) / Clock.Step;
        var change = Vector3.Distance(now, velocity);
        place = Transform.Position;
        velocity = now;
        // The ball has popped, which shrinks it, or has been put back on its point: neither is a kick.
        if (Transform.LocalScale.X < 0.9f || change > 4 * Football.Fastest) quietUntil = Clock.Now + Pause;
        if (change < Faint || Clock.Now < quietUntil || Clips.Count == 0 || !AudioController.HasInstance) return;

        quietUntil = Clock.Now + Pause;
        var force = Math.Min(change / Full, 1);
        AudioController.Instance.Play3DAt(dice.Pick(Clips), place, volume: 0.8f * force * force, pitch: dice.Range(0.9f, 1.1f),
            minDistance: 5);
    }
}
