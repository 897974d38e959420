namespace KZ.Content;

/// <summary>Perforated metal strips, as in a construction set.</summary>
static class Strips
{
    /// <summary>Tin with a row of holes, for a piece of some width.</summary>
    public static Stuff Of(Colour paint, float width = 0.22f) =>
        Stuff.Tin.Dyed(paint).Scaled(0.4f).Printed(Print.Dots(Dyes.Ink, width * 1.2f, 0.42f));

    /// <summary>Like <see cref="Of"/>, but without bright rims, for the background.</summary>
    static Stuff Dull(Colour paint, float width) => Stuff.Plastic.Dyed(paint).Printed(Print.Dots(paint.Toned(0.6f), width * 1.2f, 0.42f));

    /// <summary>Adds a strip that stands on edge between two points, or upright with its face along z.</summary>
    public static StuffSet Strip(this StuffSet set, Colour paint, Vector3 from, Vector3 to, float width, bool dull = false)
    {
        var way = to - from;
        var lie = Maths.LookRotation(way, way with { Y = 0 } == Vector3.Zero ? Vector3.UnitX : Vector3.UnitY);
        var size = new Vector3(width / 4, width, way.Length() + width / 2);
        return set.Add(dull ? Dull(paint, width) : Of(paint, width), MeshKit.Box(size, width / 12), (from + to) / 2, Maths.ToEuler(lie));
    }

    /// <summary>Fills an upright rectangle between two opposite corners with crosses of strips, each with a bolt.</summary>
    public static StuffSet Lattice(Colour paint, Vector3 from, Vector3 to, float cell, float width, bool dull = false)
    {
        var (along, up) = ((to - from) with { Y = 0 }, Vector3.UnitY * (to.Y - from.Y));
        int columns = Math.Max((int)MathF.Round(along.Length() / cell), 1), rows = Math.Max((int)MathF.Round(up.Y / cell), 1);
        (along, up) = (along / columns, up / rows);
        var lattice = new StuffSet();
        var apart = Maths.Direction(Vector3.Cross(along, up)) * width / 8;
        for (var i = 0; i < columns * rows; i++)
        {
            var corner = from + along * (i % columns) + up * (i / columns);
            lattice.Strip(paint, corner + apart, corner + along + up + apart, width, dull)
                .Strip(paint, corner + along - apart, corner + up - apart, width, dull)
                .Ball(Stuff.Steel.Dyed(Dyes.Ochre), corner + (along + up) / 2, width * 0.45f, 8);
        }

        return lattice;
    }
}
