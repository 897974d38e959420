namespace Voriz;

// The rig as a whole: its navigation agent, and methods that move all bodies together, so that the bruiser keeps its shape.
partial class BodyHandeler
{
    NavAgent? madeAgent;

    /// <summary>The navigation agent of a computer bruiser. It is created on first use, so players and clients' copies have none.</summary>
    public NavAgent agent => madeAgent != null ? madeAgent : madeAgent = Agent.PartTransform.GameObject.Add<NavAgent>();

    /// <summary>The parts that have a body, including the spring.</summary>
    public ReadOnlySpan<BodyPart> MovingParts => parts.AsSpan((int)BodyEnum.Head..(int)BodyEnum.MeshHead);

    /// <summary>Moves the agent back under the bruiser and clears its path.</summary>
    public void ResetAgent()
    {
        agent.Enabled = true;
        agent.Warp(Ball.Position);
    }

    /// <summary>The velocity of the floor under the bruiser. Zero on fixed ground and high in the air.</summary>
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

    /// <summary>Teleports the bruiser, with its ball at a point, and leaves it at rest.</summary>
    public void PlaceAt(Vector3 ball)
    {
        var offset = ball - Ball.Position;
        // Welded parts move each other, so all poses are read before the first one is written.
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
