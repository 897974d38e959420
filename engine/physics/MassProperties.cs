using Jitter2.LinearMath;

namespace Toybox;

/// <summary>The mass properties of one or several shapes: volume, centre, and spread about the origin.</summary>
struct MassProperties
{
    public float Volume;

    /// <summary>The sum of volume times position.</summary>
    Vector3 moment;

    /// <summary>The sum of volume times position times position, for each pair of axes.</summary>
    float xx, yy, zz, xy, xz, yz;

    public readonly Vector3 Centre => moment / Volume;

    /// <summary>A shape at the origin, whose spread is the sum of the squares of three vectors.</summary>
    public static MassProperties Of(float volume, Vector3 a, Vector3 b, Vector3 c)
    {
        var share = new MassProperties { Volume = volume };
        share.Spread(a, 1);
        share.Spread(b, 1);
        share.Spread(c, 1);
        return share;
    }

    /// <summary>A tetrahedron between the origin and three points; its volume is negative if they turn the other way.</summary>
    public static MassProperties OfTetrahedron(Vector3 a, Vector3 b, Vector3 c)
    {
        var volume = Vector3.Dot(a, Vector3.Cross(b, c)) / 6;
        var sum = a + b + c;
        var share = new MassProperties { Volume = volume, moment = sum * (volume / 4) };
        share.Spread(a, volume / 20);
        share.Spread(b, volume / 20);
        share.Spread(c, volume / 20);
        share.Spread(sum, volume / 20);
        return share;
    }

    public void Add(in MassProperties other)
    {
        Volume += other.Volume;
        moment += other.moment;
        xx += other.xx; yy += other.yy; zz += other.zz;
        xy += other.xy; xz += other.xz; yz += other.yz;
    }

    /// <summary>The same shapes at another place.</summary>
    public readonly MassProperties Moved(Vector3 way)
    {
        var moved = this;
        moved.Spread(way, Volume);
        moved.xx += 2 * way.X * moment.X;
        moved.yy += 2 * way.Y * moment.Y;
        moved.zz += 2 * way.Z * moment.Z;
        moved.xy += way.X * moment.Y + way.Y * moment.X;
        moved.xz += way.X * moment.Z + way.Z * moment.X;
        moved.yz += way.Y * moment.Z + way.Z * moment.Y;
        moved.moment += way * Volume;
        return moved;
    }

    /// <summary>The inertia about the origin of a mass that fills the volume evenly.</summary>
    public readonly JSymmetricMatrix Inertia(float mass)
    {
        var density = mass / Volume;
        return new JSymmetricMatrix(
            (yy + zz) * density, -xy * density, -xz * density,
            (xx + zz) * density, -yz * density,
            (xx + yy) * density);
    }

    void Spread(Vector3 v, float weight)
    {
        xx += v.X * v.X * weight; yy += v.Y * v.Y * weight; zz += v.Z * v.Z * weight;
        xy += v.X * v.Y * weight; xz += v.X * v.Z * weight; yz += v.Y * v.Z * weight;
    }
}
