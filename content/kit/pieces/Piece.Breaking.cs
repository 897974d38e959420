namespace KZ.Content;

/// <summary>Pieces that can be destroyed. Each must be one convex shape with nothing built in it, unless its call says otherwise.</summary>
public sealed partial class Piece
{
    /// <summary>Makes it wear out under blows, crack, and burst into shards.</summary>
    public Piece Breakable(float health = Breakables.CrateHealth)
    {
        Target(priority: InteractableObject.Priority.Low).Renderer().GameObject.Breakable(health);
        return this;
    }

    /// <summary>Makes it shatter like glass under a punch or a thrown thing.</summary>
    public Piece Brittle()
    {
        Renderer().GameObject.Brittle();
        return this;
    }

    /// <summary>
    /// Makes it fall into its parts when a bruiser hits it or is flung into it with enough energy. All parts must be of one stuff.
    /// </summary>
    /// <remarks>A fist brings some 6,000 joules, the hands of a runner up to 340.</remarks>
    public Piece BreaksAway(float joules = 600)
    {
        Kinematic().Object.BreakingAway(joules, () => new FractureCut(Tree.Where(static piece => piece.Form is not null)
            .Select(part => MeshKit.Merge(part.Object.Name, Bench.PartOf(part, Transform))), []));
        return this;
    }

    /// <summary>Plants it by its foot. It bends twice under a force of that strength in newtons, and then comes off.</summary>
    public Piece Bending(float strength, float? mass = null, Piece? to = null)
    {
        Embody(mass, synced: true).Kinematic = false;
        Joint = Object.Bending(strength, Bounds.Centre - Bounds.Extents * Vector3.UnitY, to?.BodyOwner?.Body).Get<FixedJoint>();
        return this;
    }
}
