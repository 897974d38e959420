namespace Toybox;

/// <summary>A box along the axes of its object.</summary>
public sealed class BoxCollider : Collider
{
    [Authored] Vector3 centre;
    [Authored] Vector3 size = Vector3.One;

    /// <summary>The centre, in the object's space.</summary>
    public Vector3 Centre { get => centre; set => Set(ref centre, value, Maths.IsFinite(value)); }

    /// <summary>The length of the edges, in the object's space.</summary>
    public Vector3 Size { get => size; set => Set(ref size, value, Maths.IsFinite(value)); }

    private protected override void Fit(in Matrix4x4 place, Vector3 centreOfMass, bool mustBeConvex)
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
        var row = Row(place, axis);
        var edge = row * (size[axis] / 2);
        // A box without thickness would have no inside.
        if (edge.LengthSquared() >= Thinnest * Thinnest) return edge;
        var way = Maths.Direction(row);
        return (way == Vector3.Zero ? Row(Matrix4x4.Identity, axis) : way) * Thinnest;
    }
}
