using static System.MathF;

namespace KZ.Content.Interface;

/// <summary>The meshes of the coin screen, in canvas units and seen along z. Each is about a hundred units wide.</summary>
static class BalloonShapes
{
    static readonly Vector3 Head = new(46, 40, 34);
    static readonly Colour Ink = new(0.13f, 0.07f, 0.1f), Cream = new(1, 0.95f, 0.88f), Blush = new(1, 0.55f, 0.6f);

    /// <summary>
    /// The parts of the face in the crew's colour: the head, one ear up and one flopped, the patch round an eye and the knot.
    /// </summary>
    public static Mesh Skin() => MeshKit.Merge("Face balloon",
        Egg(new(33, 35, 6), new(15, 15, 10), Colour.White),
        Egg(new(0, -42, 2), new(5, 6, 5), Colour.White),
        Egg(new(0, -47, 2), new(7.5f, 3.5f, 6), Colour.White),
        Egg(Vector3.Zero, Head, Colour.White, sides: 40),
        Egg(new(-39, 25, -14), new(11.5f, 18, 9), new Colour(0.86f, 0.86f, 0.86f)) with { Angles = new Vector3(0, 0, -38) });

    /// <summary>The features of the face. A cheering face has its eyes shut and its mouth open.</summary>
    public static Mesh Features(bool cheering)
    {
        List<MeshPart> parts = [Egg(new(34, 37, -2), new(8, 8, 4), Blush), Spot(0, -15, new(17, 13.5f, 7), Cream)];
        for (var side = -1; side <= 1; side += 2)
        {
            parts.Add(Spot(side * 30, -13, new(7, 4.8f, 1.5f), Blush));
            if (cheering) parts.Add(Stroke(1.9f, 2, new(side * 21 - 6.5f, -1), new(side * 21, 6), new(side * 21 + 6.5f, -1)));
            else parts.AddRange(Spot(side * 21, 2, new(5.6f, 6.8f, 3), Ink), Spot(side * 21 - 1.6f, 4.6f, new(1.9f, 2, 1), Colour.White, lift: 3));
            if (!cheering) parts.Add(Stroke(1.1f, 7, new(0, -13), new(side * 4, -19), new(side * 9.5f, -16)));
        }
        if (cheering)
        {
            var laugh = Spot(0, -16, new(11, 10.5f, 2), Ink, lift: 7.5f);
            // The mouth's upper half is pressed flat, so that only the lower half is open.
            foreach (ref var corner in laugh.Mesh.Positions.AsSpan()) corner.Y = Min(corner.Y, corner.Y * 0.1f) + 0.3f * corner.X * corner.X;
            parts.AddRange(laugh, Spot(0, -22, new(5.5f, 3.2f, 1.5f), Blush, lift: 10));
        }
        parts.Add(Spot(0, -9, new(6.2f, 4.2f, 3), Ink, lift: 7));
        return MeshKit.Merge("Face print", [.. parts]);
    }

    public static Mesh String() =>
        MeshKit.Tube(MeshKit.Smooth([new(0, -48, 4), new(-5, -56, 10), new(3, -63, 20), new(-6, -71, 40), new(-17, -73, 60)]), 1.2f, 6).Paint(Cream);

    /// <summary>A star balloon: two sheets of foil, welded along their edge.</summary>
    /// <param name="air">From 0 for a crumpled, drooping star to 1 for one about to burst.</param>
    public static Mesh Star(float air)
    {
        const int sides = 80, rings = 12;
        var star = new MeshBuilder();
        for (var ring = 0; ring <= rings; ring++)
        {
            // The rings cover the front, and just enough of the back for a turn.
            var (wide, deep) = SinCos(ring * 1.9f / rings);
            for (var side = 0; side < sides; side++)
            {
                var angle = Tau * side / sides;
                var point = 1 - Acos(Cos(angle * 5) * 0.975f) / PI;
                var reach = float.Lerp(float.Lerp(23, 29, air), 53, point * float.Lerp(point, 1, 0.55f));
                var at = new Vector2(Sin(angle), Cos(angle)) * wide * float.Lerp(reach, 30, Pow(deep * deep, 2) * 0.55f * air);
                var creases = Sin(angle * 20 + 3 * Sin(angle * 3)) * Pow(wide, 6) * (1 - point) * 0.5f
                    + (1 - air) * 1.6f * Sin(at.X * 0.24f + 2 * Sin(at.Y * 0.17f)) * deep;
                var droop = (1 - air) * new Vector2(Pow(Max(at.Y, 0) / 50, 3) * 17, -Pow(at.Length() / 50, 3) * 10);
                var outward = new Vector3(Sin(angle) * wide, Cos(angle) * wide, -deep);
                star.Vertex(new Vector3(at + droop - new Vector2(0, 4), creases - deep * float.Lerp(6, 21, air)), outward);
            }
            for (var side = 0; side < sides && ring > 0; side++)
            {
                var here = ring * sides + side;
                var next = ring * sides + (side + 1) % sides;
                star.Quad(here - sides, here, next, next - sides);
            }
        }
        var mesh = star.Build("Star balloon");
        mesh.RecalculateNormals();
        Array.Fill(mesh.Normals, -Vector3.UnitZ, 0, sides);
        return mesh;
    }

    static MeshPart Egg(Vector3 at, Vector3 radii, Colour colour, int sides = 20) => new(MeshKit.Sphere(1, sides), at, colour) { Scale = radii };

    /// <summary>A flat bead that lies on the head.</summary>
    static MeshPart Spot(float x, float y, Vector3 radii, Colour colour, float lift = 0)
    {
        var at = OnHead(new Vector2(x, y), lift);
        var outward = Vector3.Normalize(at / (Head * Head));
        return Egg(at, radii, colour) with { Angles = new Vector3(Asin(outward.Y), Atan2(-outward.X, -outward.Z), 0) / Maths.ToRadians };
    }

    static MeshPart Stroke(float radius, float lift, params Vector2[] through) =>
        new(MeshKit.Tube(MeshKit.Smooth([.. through.Select(point => OnHead(point, lift))], 5), radius, 8), Colour: Ink);

    static Vector3 OnHead(Vector2 at, float lift) => new(at, -Head.Z * Sqrt(1 - (at / Head.AsVector2()).LengthSquared()) - lift);
}
