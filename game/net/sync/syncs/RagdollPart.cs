namespace Skein.StateSync.Syncs;

/// <summary>A body of a ragdoll, and its pose on a remote client, which follows from the part above it and from its own sync.</summary>
sealed class RagdollPart(Body body, RagdollPart? upper)
{
    /// <summary>The pose in the space of the upper part, as built.</summary>
    readonly Vector3 builtPosition = upper?.Transform.PointToLocal(body.Transform.Position) ?? default;
    readonly Quaternion builtRotation = Quaternion.Inverse(upper?.Transform.Rotation ?? Quaternion.Identity) * body.Transform.Rotation;

    bool wasDriven;

    /// <summary>The part on which this one hangs; null for the root.</summary>
    public RagdollPart? Upper => upper;

    /// <summary>The number of parts that hang on this one.</summary>
    public int Lowers { get; set; }

    /// <summary>Null for a carried part, which has no router and follows its upper part rigidly.</summary>
    public LimbSync? Sync { get; set; }

    public Transform Transform => body.Transform;

    /// <summary>On a client: whether the server's state moves this part, and the world pose that it gets in this frame.</summary>
    public bool Driven { get; private set; }
    public Vector3 Position { get; private set; }
    public Quaternion Rotation { get; private set; }

    /// <summary>Whether this body and all above it still exist.</summary>
    public bool IsWhole => body != null && (upper is null || upper.IsWhole);

    public RagdollPart Root => upper?.Root ?? this;

    /// <summary>Degrees by which the joint to the upper part is bent against how it was built.</summary>
    public float Bend => Maths.Angle(upper!.Transform.Rotation * builtRotation, Transform.Rotation);

    /// <summary>Works out this frame's pose from the received state. The upper part must have its own already.</summary>
    public void Follow()
    {
        if (body == null) return;
        wasDriven = Driven;
        Driven = Sync != null ? Sync.HasPose : upper is { Driven: true };
        if (Sync == null && Driven != wasDriven) body.Kinematic = Driven;

        if (!Driven) (Position, Rotation) = (Transform.Position, Transform.Rotation);
        else if (Sync != null) (Position, Rotation) = Sync.PoseBelow(upper?.Position ?? default, upper?.Rotation ?? default);
        else (Position, Rotation) = upper!.Carry(builtPosition, builtRotation);
    }

    /// <summary>
    /// Moves this frame's pose towards another one. The limb that ends here stretches evenly, up to where it branches off.
    /// </summary>
    public void Pull(Vector3 position, Quaternion rotation, float weight)
    {
        Rotation = Quaternion.Slerp(Rotation, rotation, weight);
        var way = (position - Position) * weight;
        var joints = 1;
        for (var part = upper; part is { Lowers: 1 }; part = part.Upper) joints++;
        var pulled = this;
        for (var share = joints; share > 0; share--)
        {
            pulled!.Position += way * share / joints;
            pulled = pulled.Upper;
        }
    }

    /// <summary>Hands the pose to the body, which arrives there in the next physics step.</summary>
    public void Move()
    {
        if (!Driven || body == null) return;
        if (!wasDriven) body.Teleport(Position, Rotation);
        body.MoveTo(Position);
        body.TurnTo(Rotation);
    }

    (Vector3, Quaternion) Carry(Vector3 localPosition, Quaternion localRotation) =>
        (Position + Vector3.Transform(localPosition * Transform.WorldScale, Rotation), Rotation * localRotation);
}
