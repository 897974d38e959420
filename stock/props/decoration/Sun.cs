/// <summary>A light on a body, held in place until the key F1 releases it. Then it shines while it is below its target.</summary>
[Needs(typeof(Body), typeof(Light))]
public sealed class Sun : Component
{
    public Transform sunTarget = null!;

    /// <summary>Whether the sun has been released.</summary>
    public bool toggle;

    Body sunRB = null!;
    Light lightLevel = null!;

    /// <summary>Brightness from 0 to 1.</summary>
    public float sunHeight { get; private set; }

    protected override void OnStarted()
    {
        (sunRB, lightLevel) = (Get<Body>()!, Get<Light>()!);
        sunRB.NeverSleeps = true;
    }

    protected override void OnFrame()
    {
        sunRB.Kinematic = !toggle;
        if (toggle)
        {
            sunHeight = Math.Clamp((sunTarget.Position.Y + 0.2f - Transform.Position.Y) * 10, 0, 1);
            lightLevel.Intensity = sunHeight * 2;
        }
        if (InputDevices.Keyboard is { } keys && keys[Key.F1].Pressed) toggle = !toggle;
    }
}
