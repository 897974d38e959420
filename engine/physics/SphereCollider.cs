namespace Toybox;

/// <summary>A sphere; uneven scale leaves it round, as wide as its widest axis.</summary>
public sealed class SphereCollider : Collider
{
    [Authored] Vector3 centre;
    [Authored] float radius = 0.5f;

    /// <summary>The centre, in the object's space.</summary>
    public Vector3 Centre { get => centre; set => Set(ref centre, value, Maths.IsFinite(value)); }

    /// <summary>The radius, in the object's space.</summary>
    public float Radius { get => radius; set => Set(ref radius, value, float.IsFinite(value)); }

    private protected override void Fit(in Matrix4x4 place, Vector3 centreOfMass, bool mustBeConvex)
    {
        if (Forms.Count == 0) Forms.Add(new SphereForm(this));
        ((SphereForm)Forms[0]).Set(Vector3.Transform(centre, place) - centreOfMass, RadiusIn(place));
    }

    private protected override Bounds BoundsOf(in Matrix4x4 world) => new(Vector3.Transform(centre, world), new Vector3(RadiusIn(world)));

    float RadiusIn(in Matrix4x4 place)
    {
        var widest = Math.Max(Row(place, 0).Length(), Math.Max(Row(place, 1).Length(), Row(place, 2).Length()));
        return Math.Max(MathF.Abs(radius) * widest, Thinnest);
    }
}
