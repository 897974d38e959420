/*
 * Builds one mesh of flat dark rings round the feet of upright boxes. Build pairs each box that
 * has no Area with the first box StandsOn accepts as its ground, and Seam adds that pair's ring.
 * All pairs share the builder and the colour list, which must grow in step, one colour per vertex.
 */
namespace KZ.Content;

/// <summary>Draws a soft dark seam where a fixed block stands on another, as ambient occlusion would.</summary>
static class ContactShade
{
    const float Width = 0.45f, Above = 0.022f, LeastHeight = 0.25f;

    static readonly Colour Dark = new(0.03f, 0.02f, 0.04f, 0.36f);

    public static void Build(List<Piece> pieces, Transform parent)
    {
        var boxes = pieces.FindAll(static piece => piece.Collider is BoxCollider && piece.Transform.Up.Y > 0.999f);
        var builder = new MeshBuilder();
        var colours = new List<Colour>();
        // The least height also stops a block matching itself, as its foot is its full height
        // below its own top.
        foreach (var block in boxes.Where(static block => block.Area is null && block.Bounds.Extents.Y * 2 >= LeastHeight))
            if (boxes.Find(ground => StandsOn(block, ground)) is { } ground) Seam(builder, colours, block, ground);
        if (colours.Count == 0) return;

        var renderer = new GameObject("Contact shade", parent).Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (builder.Build("Contact shade"), Material.Make("Toybox/Particle"));
        renderer.Mesh.Colours = [.. colours];
        renderer.CastsShadows = renderer.ReceivesShadows = false;
    }

    static bool StandsOn(Piece block, Piece ground)
    {
        var foot = ground.Transform.PointToLocal(block.Transform.Position) - Vector3.UnitY * block.Bounds.Extents.Y;
        var half = ground.Bounds.Extents;
        // Only the block's centre must lie over the ground, so it may overhang.
        return MathF.Abs(foot.Y - half.Y) < 0.02f && MathF.Abs(foot.X) < half.X && MathF.Abs(foot.Z) < half.Z;
    }

    static void Seam(MeshBuilder builder, List<Colour> colours, Piece block, Piece ground)
    {
        var half = block.Bounds.Extents;
        // Ends the seam 0.05 inside the ground's edges; the extra 1 keeps the clamp from
        // flattening its raised height.
        var room = ground.Bounds.Extents + new Vector3(-0.05f, 1, -0.05f);
        for (var i = 0; i <= 20; i++)
        {
            // Five vertices of the seam turn round each corner of the block.
            var corner = i % 20 / 5;
            // For i = 7, corner 1 gives 135 degrees, outwards from +x, -z; i = 20 repeats i = 0 to
            // close the ring.
            var (sine, cosine) = MathF.SinCos(MathF.PI / 2 * (corner + i % 5 / 4f));
            var inner = new Vector3(half.X * (corner is 0 or 1 ? 1 : -1), Above - half.Y, half.Z * (corner is 0 or 3 ? 1 : -1));
            var made = builder.Vertex(OnGround(inner), Vector3.UnitY);
            builder.Vertex(OnGround(inner + new Vector3(sine, 0, cosine) * Width), Vector3.UnitY);
            colours.AddRange([Dark, Dark.WithAlpha(0)]);
            if (i > 0) builder.Quad(made - 2, made - 1, made + 1, made);
        }

        Vector3 OnGround(Vector3 point) =>
            ground.Transform.PointToWorld(Vector3.Clamp(ground.Transform.PointToLocal(block.Transform.PointToWorld(point)), -room, room));
    }
}
