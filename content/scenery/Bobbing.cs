namespace KZ.Content;

/// <summary>Lets a piece of scenery float up and down, and rock a little.</summary>
public sealed class Bobbing : Component
{
    public float Height { get; set; } = 0.3f;

    /// <summary>The tilt to each side, in degrees.</summary>
    public float Lean { get; set; } = 3;

    /// <summary>The seconds for one cycle up and down.</summary>
    public float Period { get; set; } = 4;

    Vector3 restPlace;
    Quaternion rest;

    protected override void OnStarted() => (restPlace, rest) = (Transform.LocalPosition, Transform.LocalRotation);

    protected override void OnFrame()
    {
        // The phase depends on the place, so that neighbours don't float in step.
        var phase = (float)(Clock.Now / Period % 1) * MathF.Tau + restPlace.X * 0.7f + restPlace.Z;
        Transform.LocalPosition = restPlace + new Vector3(0, MathF.Sin(phase) * Height, 0);
        Transform.LocalRotation = rest * Maths.FromEuler(MathF.Cos(phase) * Lean, 0, MathF.Sin(phase * 2 + 1) * Lean);
    }
}
