/// <summary>A whirlwind round the world's upright axis, for a given list of bodies. Its forces are metres a second for each step.</summary>
public sealed class VentsWindVolume : Component
{
    /// <summary>The lift, and the height above which there is none.</summary>
    public float verticalForce, maxHeight;

    /// <summary>The push round the axis.</summary>
    public float centripicalForce;

    /// <summary>The pull towards the axis, for each metre from it.</summary>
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
