namespace KZ.Content;

/// <summary>Bead eyes between lids, on the front of a round head.</summary>
static class FigureFace
{
    /// <summary>How far the lids are open, as angles from the eye's middle; the tilt lowers the brow's inner end.</summary>
    record struct Lids(float Upper, float Lower, float Tilt = 0);

    const int Columns = 10, Rows = 6;

    static readonly Lids Open = new(52, -74);

    /// <summary>The faces that the head can make; the fourth closes the eyes.</summary>
    static readonly (string Name, Lids Lids)[] Faces =
        [("Surprised", new(88, -100)), ("Angry", new(30, -50, 26)), ("Happy", new(60, -12)), ("Eyes closed", new(-12, -12))];

    static readonly Vector3 EyeRadii = new(0.046f, 0.063f, 0.034f);
    static readonly Colour Bead = new(0.035f, 0.03f, 0.045f);

    /// <summary>Adds the eyes to a head: the lids to its skin, the beads as a second slot.</summary>
    /// <param name="centre">The middle of the head where the skin grew.</param>
    public static Mesh Add(Mesh head, Vector3 centre, Vector3 radii, int bone)
    {
        List<MeshPart> parts = [new(head, default, Colour.White)];
        var moves = Faces.Select(static _ => new List<Vector3>()).ToArray();
        var turns = Faces.Select(static _ => new List<Vector3>()).ToArray();
        Skip(head.Positions.Length);

        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var way = Vector3.Transform(Vector3.UnitZ, Maths.FromEuler(3, side * 25, 0));
            var at = centre + way * radii;
            var turned = Maths.LookRotation(way / radii, Vector3.UnitY);
            at -= Vector3.Transform(Vector3.UnitZ, turned) * 0.009f;
            foreach (var upper in (ReadOnlySpan<bool>)[true, false])
            {
                var lid = Lid(Open, upper, side);
                parts.Add(new MeshPart(lid, at, Colour.White) { Angles = Maths.ToEuler(turned) });
                for (var face = 0; face < Faces.Length; face++)
                {
                    var other = Lid(Faces[face].Lids, upper, side);
                    for (var i = 0; i < lid.Positions.Length; i++)
                    {
                        moves[face].Add(Vector3.Transform(other.Positions[i] - lid.Positions[i], turned));
                        turns[face].Add(Vector3.Transform(other.Normals[i] - lid.Normals[i], turned));
                    }
                }
            }
            AddBead(MeshKit.Merge("Eye", new MeshPart(MeshKit.Sphere(1, 20)) { Scale = EyeRadii }), Vector3.Zero, Bead);
            // Two glints, on the same side in both eyes as real light would set them.
            AddBead(MeshKit.Sphere(0.0095f, 8), new Vector3(-0.3f, 0.4f, 0.68f) * EyeRadii, Colour.White);
            AddBead(MeshKit.Sphere(0.005f, 8), new Vector3(0.35f, -0.4f, 0.74f) * EyeRadii, Colour.White);

            void AddBead(Mesh mesh, Vector3 offset, Colour colour)
            {
                parts.Add(new MeshPart(mesh, at + Vector3.Transform(offset, turned), colour) { Angles = Maths.ToEuler(turned), Slot = 1 });
                // Lids move in straight lines: the bead makes room for them.
                for (var i = 0; i < mesh.Positions.Length; i++)
                {
                    var place = Vector3.Transform(mesh.Positions[i] + offset, turned);
                    for (var face = 0; face < Faces.Length; face++)
                    {
                        moves[face].Add(place * (face == 3 ? -0.16f : 0));
                        turns[face].Add(default);
                    }
                }
            }
        }

        var smile = new Vector3[9];
        for (var i = 0; i < smile.Length; i++)
        {
            var across = (i / (smile.Length - 1f) * 2 - 1);
            smile[i] = centre + Vector3.Transform(Vector3.UnitZ, Maths.FromEuler(19 - across * across * 4.5f, across * 10, 0)) * radii;
        }
        var mouth = MeshKit.Tube(smile, 0.0065f, 8);
        parts.Add(new MeshPart(mouth, default, Bead) { Slot = 1 });
        Skip(mouth.Positions.Length);

        var merged = MeshKit.Merge(head.Name, [.. parts]);
        var held = new BoneWeight[merged.Positions.Length];
        Array.Fill(held, new BoneWeight(bone, 1));
        head.Weights.CopyTo(held, 0);
        merged.Weights = held;
        merged.BindPoses = head.BindPoses;
        merged.BlendShapes = [.. Faces.Select((face, i) => new BlendShape(face.Name, [.. moves[i]], [.. turns[i]]))];
        return merged;

        void Skip(int corners)
        {
            for (var face = 0; face < Faces.Length; face++)
            {
                moves[face].AddRange(new Vector3[corners]);
                turns[face].AddRange(new Vector3[corners]);
            }
        }
    }

    /// <summary>A shell over one half of the eye, up to its edge, which curls inwards.</summary>
    static Mesh Lid(Lids lids, bool upper, int side)
    {
        var builder = new MeshBuilder();
        for (var row = 0; row <= Rows + 1; row++)
        {
            for (var column = 0; column <= Columns; column++)
            {
                var across = (0.5f - column / (float)Columns) * 168 * Maths.ToRadians;
                var edge = (upper ? lids.Upper : lids.Lower) + (upper ? lids.Tilt * side * MathF.Sin(across) : 0);
                var back = upper ? 125 : -125;
                // The upper lid runs from its edge up, the lower one up to its edge.
                var way = Math.Clamp(upper ? (row - 1) / (float)Rows : (Rows - row) / (float)Rows, 0, 1);
                var angle = (edge + (back - edge) * way) * Maths.ToRadians;
                var inner = row == (upper ? 0 : Rows + 1);
                var ball = new Vector3(MathF.Sin(across), MathF.Cos(across) * MathF.Sin(angle), MathF.Cos(across) * MathF.Cos(angle));
                var normal = Vector3.Normalize(ball / EyeRadii);
                var rim = new Vector3(0, -MathF.Cos(angle), MathF.Sin(angle)) * (upper ? 1 : -1);
                if (inner) normal = rim;
                else if (way == 0) normal = Vector3.Normalize(normal + rim);
                builder.Vertex(ball * EyeRadii * (inner ? 0.98f : 1.13f), normal);
            }
            if (row > 0) builder.Strip((row - 1) * (Columns + 1), row * (Columns + 1), Columns);
        }
        return builder.Build("Lid");
    }
}
