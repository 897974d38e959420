namespace Toybox;

/// <summary>A capsule: a cylinder with round ends along one axis of its object.</summary>
public sealed class CapsuleCollider : Collider
{
    [Authored] Vector3 centre;
    [Authored] float radius = 0.5f, height = 2;
    [Authored] int axis = 1;

    /// <summary>The centre, in the object's space.</summary>
    public Vector3 Centre { get => centre; set => Set(ref centre, value, Maths.IsFinite(value)); }

    /// <summary>The radius of cylinder and ends, in the object's space.</summary>
    public float Radius { get => radius; set => Set(ref radius, value, float.IsFinite(value)); }

    /// <summary>The whole height with both ends, in the object's space; below two radii it is a sphere.</summary>
    public float Height { get => height; set => Set(ref height, value, float.IsFinite(value)); }

    /// <summary>The axis of the cylinder: 0 for x, 1 for y, 2 for z.</summary>
    public int Axis { get => axis; set => Set(ref axis, value, value is >= 0 and <= 2); }

    private protected override void Fit(in Matrix4x4 place, Vector3 centreOfMass, bool mustBeConvex)
    {
        if (Forms.Count == 0) Forms.Add(new CapsuleForm(this));
        var (half, round) = Measure(place);
        ((CapsuleForm)Forms[0]).Set(Vector3.Transform(centre, place) - centreOfMass, half, round);
    }

    private protected override Bounds BoundsOf(in Matrix4x4 world)
    {
        var (half, round) = Measure(world);
        return new Bounds(Vector3.Transform(centre, world), Vector3.Abs(half) + new Vector3(round));
    }

    /// <summary>The line from the middle to the centre of one end, and the radius.</summary>
    (Vector3 Half, float Radius) Measure(in Matrix4x4 place)
    {
        var along = Row(place, axis);
        var across = Math.Max(Row(place, (axis + 1) % 3).Length(), Row(place, (axis + 2) % 3).Length());
        var round = Math.Max(MathF.Abs(radius) * across, Thinnest);
        var half = Math.Max(MathF.Abs(height) / 2 * along.Length() - round, 0);
        return (Maths.Direction(along) * half, round);
    }
}
