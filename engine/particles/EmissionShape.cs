namespace Toybox;

/// <summary>The shape in which particles start, with their directions.</summary>
/// <remarks>A point emits forward, a cone from a disc outwards, a box from anywhere inside. Forward is the object's +z.</remarks>
public readonly record struct EmissionShape
{
    readonly Vector3 centre, size;
    readonly float angle, radius;

    EmissionShape(Vector3 centre, Vector3 size, float angle, float radius)
    {
        this.centre = centre;
        this.size = size;
        this.angle = angle;
        this.radius = radius;
    }

    /// <summary>A cone that opens forward from a disc.</summary>
    /// <param name="angle">The angle between the axis and the side, in degrees; 180 emits in all directions.</param>
    public static EmissionShape Cone(float angle, float radius = 0) => new(default, default, angle, radius);

    /// <summary>A box; its particles move forward.</summary>
    public static EmissionShape Box(Vector3 size, Vector3 centre = default) => new(centre, size, 0, 0);

    internal (Vector3 Position, Vector3 Direction) Draw(Dice dice)
    {
        var position = centre + new Vector3(dice.Unit() - 0.5f, dice.Unit() - 0.5f, dice.Unit() - 0.5f) * size;
        if (angle <= 0 && radius <= 0) return (position, Vector3.UnitZ);

        // A narrow cone is densest in its middle, like a jet; a wide one emits evenly in all its directions.
        var open = Math.Min(angle, 180) * Maths.ToRadians;
        var height = angle <= 90 ? MathF.Cos(dice.Unit() * open) : 1 - dice.Unit() * (1 - MathF.Cos(open));
        var (sine, cosine) = MathF.SinCos(dice.Unit() * MathF.Tau);
        var across = new Vector3(cosine, sine, 0);
        return (position + across * radius * MathF.Sqrt(dice.Unit()), across * MathF.Sqrt(Math.Max(0, 1 - height * height)) + Vector3.UnitZ * height);
    }
}
