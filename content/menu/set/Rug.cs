using static KZ.Content.Paints;

namespace KZ.Content;

/// <summary>The zoo's ground: a green woven rug with paths of felt stitched on.</summary>
static class Rug
{
    static readonly Colour Grass = new(0.52f, 0.68f, 0.44f), Sand = new(0.84f, 0.77f, 0.63f);

    public static void Build()
    {
        var rug = new ToySet();
        var edge = Outline.Rounded(Outline.Rectangle(76, 32), 10, 10);
        rug.Add(MeshKit.Extrude(edge, 0.2f, 0), new(0, -0.1f, -2), Grass, new(90, 0, 0));
        for (var braid = 0; braid < 3; braid++)
        {
            var way = Array.ConvertAll(edge, at => new Vector3(at.X * (1 + braid / 80f), -0.06f, at.Y * (1 + braid / 34f) - 2));
            rug.Add(MeshKit.Tube(way, 0.26f, 6, closed: true), default, braid == 1 ? Rose : Cream);
        }
        Path(rug, 1.15f, 0.01f, new(-36, 0, -5), new(-22, 0, -5.6f), new(-10, 0, -3), new(0, 0, -3.2f), new(9, 0, -4.6f), new(19, 0, -4.2f),
            new(36, 0, -6));
        Path(rug, 1.7f, 0.02f, new(0, 0, -3), new(0, 0, 1), new(1.2f, 0, 5), new(-0.5f, 0, 9), new(1, 0, 13.5f));
        Patch(rug, new(0, 0.03f, -2.6f), new(4.3f, 2.7f), Sand);
        for (var i = 0; i < 9; i++)
        {
            var step = new Vector3(MathF.Sin(i * 0.5f) * 0.7f - 0.4f + i % 2 * 0.55f, 0.03f, -4.6f + i * 0.95f);
            rug.Add(ZooGate.Sign(1), step, Sand.Shade(0.86f), new(90, 12, 0), 0.27f);
        }
        Pond.AddWater(rug);

        var mesh = rug.Join("Rug");
        mesh.Coordinates = Array.ConvertAll(mesh.Positions, static at => new Vector2(at.X, at.Z) * 0.7f);
        var wool = ToyAir.Painted("Rug", smoothness: 0);
        wool.SetTexture("_BaseMap", Weave());
        new GameObject("Rug").Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.SharedMaterial, renderer.CastsShadows) = (mesh, wool,
            false));
    }

    /// <summary>A round piece of felt with a seam.</summary>
    public static void Patch(ToySet rug, Vector3 top, Vector2 radii, Colour colour)
    {
        var outline = Array.ConvertAll(Outline.Circle(1, 48), at => at * radii);
        rug.Add(MeshKit.Extrude(outline, 0.04f, 0), top - new Vector3(0, 0.02f, 0), colour, new(90, 0, 0));
        var seam = (radii - new Vector2(0.2f)) / radii;
        Stitch(rug, [.. outline.Append(outline[0]).Select(at => top + new Vector3(at.X * seam.X, 0, at.Y * seam.Y))], colour.Shade(0.8f));
    }

    static void Path(ToySet rug, float halfWidth, float top, params ReadOnlySpan<Vector3> points)
    {
        var way = MeshKit.Smooth(points, 10);
        rug.Add(MeshKit.Sweep(way, Outline.Rectangle(halfWidth * 2, top * 2)), default, Sand.Shade(0.96f));
        for (var side = -1; side <= 1; side += 2)
        {
            var seam = new Vector3[way.Length - 1];
            for (var i = 0; i < seam.Length; i++)
                seam[i] = way[i] + Vector3.Normalize(Vector3.Cross(Vector3.UnitY,
                    way[i + 1] - way[i])) * side * (halfWidth - 0.18f) + new Vector3(0, top, 0);
            Stitch(rug, seam, Sand.Shade(0.8f));
        }
    }

    static void Stitch(ToySet rug, Vector3[] seam, Colour thread)
    {
        var stitch = MeshKit.Box(new Vector3(0.06f, 0.012f, 0.27f), 0);
        var next = 0f;
        for (var i = 1; i < seam.Length; i++)
        {
            var step = seam[i] - seam[i - 1];
            for (; next < step.Length(); next += 0.5f)
                rug.Add(stitch, seam[i - 1] + Vector3.Normalize(step) * next, thread,
                    new(0, MathF.Atan2(step.X, step.Z) * Maths.ToDegrees, 0));
            next -= step.Length();
        }
    }

    /// <summary>Rows of loops, each a little different.</summary>
    static Texture Weave()
    {
        const int Size = 128, Loop = 8, Loops = Size / Loop;
        var dice = new Dice(3);
        var tones = new float[Loops * Loops];
        foreach (ref var tone in tones.AsSpan()) tone = dice.Range(0.93f, 1);
        var pixels = new byte[Size * Size * 4];
        for (var i = 0; i < Size * Size; i++)
        {
            int y = i / Size, x = (i + y / Loop % 2 * Loop / 2) % Size;
            var round = MathF.Sin((x % Loop + 0.5f) * MathF.PI / Loop) * MathF.Sin((y % Loop + 0.5f) * MathF.PI / Loop);
            pixels.AsSpan(i * 4, 3).Fill((byte)(255 * tones[y / Loop * Loops + x / Loop] * (0.88f + 0.12f * MathF.Sqrt(round))));
            pixels[i * 4 + 3] = 255;
        }
        return new Texture(Size, Size, pixels, mips: true) { Name = "Weave" };
    }
}
