using Audio;

namespace KZ.Content;

/// <summary>A conveyor belt. It runs on every machine, so change its speed in a lasting cue or an event.</summary>
public sealed class Belt : Component
{
    internal SceneAudioClip Sound { get; set; } = null!;

    /// <summary>Metres a second. The belt stands until this is set.</summary>
    public float Speed
    {
        get;
        set
        {
            field = value;
            Get<ConvayorBelt>()!.direction = -Transform.Forward * value;
            Sound.pitch = 0.7f + MathF.Abs(value) / 4;
            if (value == 0) Sound.Stop();
            else Sound.Play();
        }
    }
}
