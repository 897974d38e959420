namespace Toybox;

/// <summary>Circles around the followed object.</summary>
public sealed class OrbitFollow : CameraFollow
{
    Vector3 at;

    /// <summary>The camera's place at angle 0, relative to the followed object: x aside, y up, z the distance behind it.</summary>
    public Vector3 Offset { get; set; } = new(0, 4, 10);

    /// <summary>The present angle in degrees.</summary>
    public float Angle { get; set; }

    /// <summary>The speed at full input, in degrees per second.</summary>
    public float Speed { get; set; }

    /// <summary>The player's input, from -1 to 1.</summary>
    public float Input { get; set; }

    public Vector3 Damping { get; set; } = Vector3.One;

    public override void Place(VirtualCamera camera, ref CameraState state, float delta)
    {
        if (camera.Follow == null) return;
        var goal = camera.Follow.DrawnPosition;
        at = delta < 0 ? goal : at + Toybox.Damping.Damp(goal - at, Damping, delta);
        Angle = (Angle + Input * Speed * Math.Max(delta, 0)) % 360;
        state.RawPosition = at + Vector3.Transform(new Vector3(Offset.X, Offset.Y, -Offset.Z), Maths.FromEuler(0, Angle, 0));
    }
}
