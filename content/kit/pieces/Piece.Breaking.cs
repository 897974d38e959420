namespace KZ.Content;

/// <summary>Pieces that are destroyed. Each is one convex shape, with nothing built in it, unless it says otherwise.</summary>
public sealed partial class Piece
{
    /// <summary>Wears out under blows, cracks, and bursts into shards.</summary>
    public Piece Breakable(float health = Breakables.CrateHealth)
    {
        Target(priority: InteractableObject.Priority.Low).Renderer().GameObject.Breakable(health);
        return this;
    }

    /// <summary>Shatters like glass, under a punch or whatever is thrown at it.</summary>
    public Piece Brittle()
    {
        Renderer().GameObject.Brittle();
        return this;
    }

    /// <summary>Falls into its parts, which are all of one stuff, when a bruiser hits it or is flung into it with so many joules.</summary>
    /// <remarks>A fist brings some 6,000, the hands of a runner up to 340.</remarks>
    public Piece BreaksAway(float joules = 600)
    {
        Kinematic().Object.BreakingAway(joules, () => new FractureCut(Tree.Where(static piece => piece.Form is not null)
            .Select(part => MeshKit.Merge(part.Object.Name, Bench.PartOf(part, Transform))), []));
        return this;
    }

    /// <summary>Planted by its foot: it bends twice under so many newtons, and then comes off.</summary>
    public Piece Bending(float strength, float? mass = null, Piece? to = null)
    {
        Embody(mass, synced: true).Kinematic = false;
        Joint = Object.Bending(strength, Bounds.Centre - Bounds.Extents * Vector3.UnitY, to?.BodyOwner?.Body).Get<FixedJoint>();
        return this;
    }
}
