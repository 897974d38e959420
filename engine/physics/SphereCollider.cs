namespace Toybox;

/// <summary>A ball; uneven scale leaves it round and as wide as its widest axis.</summary>
public sealed class SphereCollider : Collider
{
    [Authored] Vector3 centre;
    [Authored] float radius = 0.5f;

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

    /// <summary>The radius, in the object's space.</summary>
    public float Radius
    {
        get => radius;
        set
        {
            if (!Refusal.Accept(this, float.IsFinite(value), "radius") || radius == value) return;
            radius = value;
            Reshape();
        }
    }

    private protected override void Fit(in Matrix4x4 place, Vector3 centreOfMass, bool convex)
    {
        if (Forms.Count == 0) Forms.Add(new SphereForm(this));
        ((SphereForm)Forms[0]).Set(Vector3.Transform(centre, place) - centreOfMass, RadiusIn(place));
    }

    private protected override Bounds BoundsOf(in Matrix4x4 world) => new(Vector3.Transform(centre, world), new Vector3(RadiusIn(world)));

    float RadiusIn(in Matrix4x4 place)
    {
        var x = new Vector3(place.M11, place.M12, place.M13).LengthSquared();
        var y = new Vector3(place.M21, place.M22, place.M23).LengthSquared();
        var z = new Vector3(place.M31, place.M32, place.M33).LengthSquared();
        return Math.Max(MathF.Abs(radius) * MathF.Sqrt(Math.Max(x, Math.Max(y, z))), 0.0005f);
    }
}
