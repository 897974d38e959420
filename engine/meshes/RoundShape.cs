namespace Toybox;

/// <summary>One round piece of a jointed body: a sphere, a limb or a rounded box that belongs to a bone.</summary>
public sealed class RoundShape
{
    readonly Func<RoundShape, Vector3, (float, Vector3)> measure;
    readonly Vector3 centre, size;
    readonly Quaternion rotation, back;
    readonly float round, roundBelow;

    RoundShape(int bone, Func<RoundShape, Vector3, (float, Vector3)> measure, Vector3 centre, Quaternion rotation, Vector3 size, float reach,
        float round = 0, float roundBelow = 0)
    {
        Bone = bone;
        this.measure = measure;
        this.centre = centre;
        this.rotation = rotation;
        back = Quaternion.Inverse(rotation);
        this.size = size;
        this.round = round;
        this.roundBelow = roundBelow;
        Reach = (centre, reach);
    }

    /// <summary>The number of the bone that moves the shape.</summary>
    public int Bone { get; }

    /// <summary>How wide the hollows beside its neighbours are filled, in metres; the smaller of two counts.</summary>
    public float Melt { get; set; } = 0.08f;

    /// <summary>A sphere, or an egg when its radii differ.</summary>
    public static RoundShape Ball(int bone, Vector3 centre, Vector3 radii, Quaternion? rotation = null) =>
        new(bone, static (shape, point) => shape.FromBall(point), centre, rotation ?? Quaternion.Identity, radii,
            Math.Max(radii.X, Math.Max(radii.Y, radii.Z)));

    /// <summary>A round limb that can be thicker at one end.</summary>
    public static RoundShape Limb(int bone, Vector3 from, Vector3 to, float fromRadius, float toRadius) =>
        new(bone, static (shape, point) => shape.FromLimb(point), (from + to) / 2, Maths.FromTo(Vector3.UnitY, from - to),
            new Vector3(0, Vector3.Distance(from, to) / 2, 0), Vector3.Distance(from, to) / 2 + Math.Max(fromRadius, toRadius), fromRadius, toRadius);

    /// <summary>A box with round edges.</summary>
    public static RoundShape Box(int bone, Vector3 centre, Vector3 size, float round, Quaternion? rotation = null) =>
        new(bone, static (shape, point) => shape.FromBox(point), centre, rotation ?? Quaternion.Identity, size / 2,
            size.Length() / 2, round);

    /// <summary>How far a point lies outside the surface (inside: below 0), and the way straight out.</summary>
    internal (float Distance, Vector3 Outward) From(Vector3 point)
    {
        var (distance, outward) = measure(this, Vector3.Transform(point - centre, back));
        return (distance, Vector3.Transform(outward, rotation));
    }

    /// <summary>A sphere round the whole shape.</summary>
    internal (Vector3 Centre, float Radius) Reach { get; }

    (float, Vector3) FromBall(Vector3 point)
    {
        // Exact at the surface and for true spheres, near enough elsewhere.
        var scaled = point / size;
        var slope = scaled / size;
        var steepness = slope.Length();
        if (steepness < 1e-6f) return (-Math.Min(size.X, Math.Min(size.Y, size.Z)), Vector3.UnitY);
        var depth = scaled.Length();
        return (depth * (depth - 1) / steepness, slope / steepness);
    }

    (float, Vector3) FromLimb(Vector3 point)
    {
        // Seen from the axis: a cone whose sides touch both end spheres without an edge.
        var length = size.Y * 2;
        var radial = MathF.Sqrt(point.X * point.X + point.Z * point.Z);
        var height = point.Y + size.Y;
        var slope = length > 0 ? Math.Clamp((roundBelow - round) / length, -0.99f, 0.99f) : 0;
        var flank = MathF.Sqrt(1 - slope * slope);
        var along = height * flank - radial * slope;
        if (along <= 0) return FromEnd(point + size, roundBelow);
        if (along >= flank * length) return FromEnd(point - size, round);
        var side = radial > 1e-6f ? flank / radial : 0;
        return (radial * flank + height * slope - roundBelow, new Vector3(point.X * side, slope, point.Z * side));

        static (float, Vector3) FromEnd(Vector3 way, float radius)
        {
            var distance = way.Length();
            return (distance - radius, distance > 1e-6f ? way / distance : Vector3.UnitY);
        }
    }

    (float, Vector3) FromBox(Vector3 point)
    {
        var beyond = Vector3.Abs(point) - size + new Vector3(round);
        var outside = Vector3.Max(beyond, Vector3.Zero);
        var length = outside.Length();
        var side = new Vector3(MathF.CopySign(1, point.X), MathF.CopySign(1, point.Y), MathF.CopySign(1, point.Z));
        if (length > 1e-6f) return (length - round, outside / length * side);
        var most = Math.Max(beyond.X, Math.Max(beyond.Y, beyond.Z));
        var axis = most == beyond.X ? Vector3.UnitX : most == beyond.Y ? Vector3.UnitY : Vector3.UnitZ;
        return (most - round, axis * side);
    }
}
