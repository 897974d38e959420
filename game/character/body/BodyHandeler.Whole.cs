namespace Voriz;

// The rig as one thing: its navigation agent, and moving all its bodies together so that it keeps its shape.
partial class BodyHandeler
{
    NavAgent? madeAgent;

    /// <summary>Leads a computer bruiser. It is made when it is first asked for, so players and clients' copies have none.</summary>
    public NavAgent agent => madeAgent != null ? madeAgent : madeAgent = Agent.PartTransform.GameObject.Add<NavAgent>();

    /// <summary>The parts that have a body, the spring included.</summary>
    public ReadOnlySpan<BodyPart> MovingParts => parts.AsSpan((int)BodyEnum.Head..(int)BodyEnum.MeshHead);

    /// <summary>Puts the agent back under the bruiser, without a path.</summary>
    public void ResetAgent()
    {
        agent.Enabled = true;
        agent.Warp(Ball.Position);
    }

    /// <summary>How the floor under the bruiser moves; zero on a fixed one and high in the air.</summary>
    public Vector3 GroundVelocity() =>
        Physics.Ray(Ball.Position, -Vector3.UnitY, out var floor, 1.5f, KZ.Game.KZIATrepar.WorldLayers) && floor.Collider.Body != null
            ? floor.Collider.Body.VelocityAt(floor.Point)
            : Vector3.Zero;

    /// <summary>Changes the velocity of every body.</summary>
    public void PushAll(Vector3 change)
    {
        foreach (var part in MovingParts)
            if (!part.PartRigidbody!.Kinematic) part.Push(change);
    }

    public void SetVelocity(Vector3 velocity)
    {
        foreach (var part in MovingParts) part.PartRigidbody!.Velocity = velocity;
    }

    /// <summary>Moves the bruiser at once and leaves it at rest, with its ball at a point.</summary>
    public void PlaceAt(Vector3 ball)
    {
        var offset = ball - Ball.Position;
        // Welded parts move each other: every pose is read before the first is written.
        Span<Vector3> places = stackalloc Vector3[MovingParts.Length];
        for (var i = 0; i < places.Length; i++) places[i] = MovingParts[i].Position + offset;
        for (var i = 0; i < places.Length; i++)
        {
            var body = MovingParts[i].PartRigidbody!;
            body.Teleport(places[i], body.Rotation);
            body.Velocity = body.Spin = Vector3.Zero;
        }
    }
}
