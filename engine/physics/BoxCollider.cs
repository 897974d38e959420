namespace Toybox;

/// <summary>A box along the axes of its object.</summary>
public sealed class BoxCollider : Collider
{
    [Authored] Vector3 centre;
    [Authored] Vector3 size = Vector3.One;

    /// <summary>The middle, in the object's space.</summary>
    public Vector3 Centre
    {
        get => centre;
        set
        {
            if (!Refusal.Accept(this, Maths.IsFinite(value), "centre") || centre == value) return;
            centre = value;
            Reshape();
        }
    }

    /// <summary>The length of the edges, in the object's space.</summary>
    public Vector3 Size
    {
        get => size;
        set
        {
            if (!Refusal.Accept(this, Maths.IsFinite(value), "size") || size == value) return;
            size = value;
            Reshape();
        }
    }

    private protected override void Fit(in Matrix4x4 place, Vector3 centreOfMass, bool convex)
    {
        if (Forms.Count == 0) Forms.Add(new BoxForm(this));
        var middle = Vector3.Transform(centre, place) - centreOfMass;
        ((BoxForm)Forms[0]).Set(middle, HalfEdge(place, 0), HalfEdge(place, 1), HalfEdge(place, 2));
    }

    private protected override Bounds BoundsOf(in Matrix4x4 world) => new(
        Vector3.Transform(centre, world),
        Vector3.Abs(HalfEdge(world, 0)) + Vector3.Abs(HalfEdge(world, 1)) + Vector3.Abs(HalfEdge(world, 2)));

    Vector3 HalfEdge(in Matrix4x4 place, int axis)
    {
        var row = new Vector3(place[axis, 0], place[axis, 1], place[axis, 2]);
        var edge = row * (size[axis] / 2);
        // A box without thickness would have no inside.
        const float thinnest = 0.0005f;
        if (edge.LengthSquared() >= thinnest * thinnest) return edge;
        var way = Maths.Direction(row);
        return (way == Vector3.Zero ? new Vector3(axis == 0 ? 1 : 0, axis == 1 ? 1 : 0, axis == 2 ? 1 : 0) : way) * thinnest;
    }
}
