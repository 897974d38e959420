/*
 * Turns each pair of neighbouring points into a flat quad that faces the camera, so three points
 * give two quads and a single point gives none. Points are world positions; the transform only
 * places the bounds of an empty line.
 */
namespace Toybox;

/// <summary>Draws a line of some width through points in the world.</summary>
public sealed class LineRenderer : QuadRenderer
{
    public Vector3[] Points { get; set; } = [];
    public float Width { get; set; } = 0.1f;
    public Colour Colour { get; set; } = Colour.White;

    public override Bounds Bounds
    {
        get
        {
            if (Points.Length == 0) return new Bounds(Transform.DrawnPosition, Vector3.Zero);
            var line = Bounds.Around(Points);
            return line with { Extents = line.Extents + new Vector3(Width) };
        }
    }

    protected internal override void Fill(Camera camera, QuadStream into)
    {
        var eye = camera.Transform.DrawnPosition;
        for (var i = 1; i < Points.Length; i++)
        {
            Vector3 from = Points[i - 1], to = Points[i];
            // At right angles to both the segment and the sight line, so the quad shows its full
            // width.
            var across = Maths.Direction(Vector3.Cross(to - from, eye - from)) * (Width / 2);
            into.Add(new Corner(from - across, Vector2.Zero, Colour), new Corner(from + across, Vector2.UnitY, Colour),
                new Corner(to + across, Vector2.One, Colour), new Corner(to - across, Vector2.UnitX, Colour));
        }
    }
}
