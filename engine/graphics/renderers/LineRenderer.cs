namespace Toybox;

/// <summary>Draws a line of some width through points in the world, with mitred joins; plain and unlit unless given a material.</summary>
public sealed class LineRenderer : QuadRenderer
{
    /// <summary>1 + the cosine of the bend beyond which a mitre would be longer than the width; such a join is bevelled.</summary>
    const float SharpestMitre = 0.5f;

    public Vector3[] Points { get; set; } = [];

    /// <summary>Whether the points are in the object's own space.</summary>
    public bool Local { get; set; }

    public float Width { get; set; } = 0.1f;
    public Colour Colour { get; set; } = Colour.White;

    public override Bounds Bounds
    {
        get
        {
            if (Points.Length == 0) return new Bounds(Transform.DrawnPosition, Vector3.Zero);
            var line = Around(Bounds.Around(Points), ToWorld);
            return line with { Extents = line.Extents + new Vector3(Width) };
        }
    }

    Matrix4x4 ToWorld => Local ? Transform.DrawnMatrix : Matrix4x4.Identity;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (SharedMaterials.Length == 0) SharedMaterial = ParticleMaterials.Line;
    }

    protected internal override void Fill(Camera camera, QuadStream into)
    {
        if (Points.Length < 2) return;
        var eye = camera.Transform.DrawnPosition;
        var toWorld = ToWorld;
        var first = Vector3.Transform(Points[0], toWorld);
        // A segment is added once the next one is known, because they share an end.
        var from = first;
        var to = first;
        var start = Vector3.Zero;
        var side = Vector3.Zero;
        foreach (var given in Points)
        {
            var point = Vector3.Transform(given, toWorld);
            var next = Maths.Direction(Vector3.Cross(point - to, eye - to));
            if (next == Vector3.Zero) continue;
            var bend = 1 + Vector3.Dot(side, next);
            var mitred = side != Vector3.Zero && bend >= SharpestMitre;
            var mitre = mitred ? (side + next) / bend : next;
            if (side != Vector3.Zero) Add(into, from, start, to, mitred ? mitre : side);
            if (side != Vector3.Zero && !mitred) Add(into, to, side, to, next);
            from = to;
            to = point;
            start = mitre;
            side = next;
        }
        if (side != Vector3.Zero) Add(into, from, start, to, side);
    }

    /// <summary>Adds a quad between two cross-sections, each with its centre and the vector to its edge in half widths.</summary>
    void Add(QuadStream into, Vector3 from, Vector3 fromSide, Vector3 to, Vector3 toSide)
    {
        (fromSide, toSide) = (fromSide * (Width / 2), toSide * (Width / 2));
        into.Add(new QuadVertex(from - fromSide, Vector2.Zero, Colour), new QuadVertex(from + fromSide, Vector2.UnitY, Colour),
            new QuadVertex(to + toSide, Vector2.One, Colour), new QuadVertex(to - toSide, Vector2.UnitX, Colour));
    }
}
