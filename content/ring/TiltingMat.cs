namespace KZ.Content;

/// <summary>The final event of the ring: the mat rises out of its drum and tilts ever further, circling like a plate on a stick.</summary>
sealed class TiltingMat : Component
{
    const float Steepest = 50, DegreesASecond = 2.5f, SecondsARound = 18;

    /// <summary>The height to which the mat rises, so that its lowest corner stays above the sawdust at the steepest tilt.</summary>
    const float Rise = 4.8f;

    Body body = null!;
    Vector3 rest;
    float age = -1;

    /// <summary>Starts the motion. Only the host moves the mat; a remote client ignores the call.</summary>
    public void Begin()
    {
        if (Stage.HasAuthority && age < 0) age = 0;
    }

    protected override void OnAttached() => (body, rest) = (Get<Body>()!, Transform.Position);

    protected override void OnStep()
    {
        if (age < 0) return;
        age += Clock.Step;
        var lean = Math.Min(age * DegreesASecond, Steepest);
        body.MoveTo(rest + Vector3.UnitY * (Rise * MathF.Sin(lean * Maths.ToRadians)));
        body.TurnTo(Maths.AxisAngle(Seats.PointAt(age / SecondsARound * 360, 1), lean));
    }
}
