namespace KZ.Content;

/// <summary>The ring's last act: the mat rises out of its drum and leans ever further, circling like a plate on a stick.</summary>
sealed class Leaning : Component
{
    const float Steepest = 50, DegreesASecond = 2.5f, SecondsARound = 18;

    /// <summary>At the steepest lean, its lowest corner stays above the sawdust.</summary>
    const float Rise = 4.8f;

    Body body = null!;
    Vector3 rest;
    float age = -1;

    /// <summary>Only the host moves it.</summary>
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
