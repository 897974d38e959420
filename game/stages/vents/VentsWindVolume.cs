/// <summary>
/// A whirlwind about the world's vertical axis, which moves a given list of bodies. Forces are changes of velocity in each physics step.
/// </summary>
public sealed class VentsWindVolume : Component
{
    /// <summary>Upward push, and the height above which there is none.</summary>
    public float verticalForce, maxHeight;

    /// <summary>Push around the axis.</summary>
    public float centripicalForce;

    /// <summary>Pull towards the axis, for each metre of distance.</summary>
    public float innerForce;

    public Body[] rigidbodies = [];

    protected override void OnStep()
    {
        foreach (var body in rigidbodies)
        {
            if (body == null) continue;
            var inward = -body.Position with { Y = 0 };
            var lift = body.Position.Y <= maxHeight ? verticalForce : 0;
            var swirl = Maths.Direction(Vector3.Cross(inward, Vector3.UnitY)) * centripicalForce;
            body.Push(swirl + inward * innerForce + Vector3.UnitY * lift, PushKind.Velocity);
        }
    }
}
