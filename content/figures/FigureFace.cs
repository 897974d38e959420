namespace KZ.Content;

/// <summary>Puts bead eyes, their lids and a mouth on a round head, and the faces that it can make.</summary>
sealed class FigureFace
{
    /// <summary>How far the lids are open, as angles from the eye's middle; the tilt lowers the brow's inner end.</summary>
    /// <param name="Bead">The size of the ball between them.</param>
    readonly record struct Lids(float Upper, float Lower, float Tilt = 0, float Bead = 1);

    /// <summary>A mouth in degrees on the head: half its width, half its height, and how far its corners are drawn up.</summary>
    readonly record struct Mouth(float Wide, float Open, float Smile);

    const int Columns = 10, Rows = 6;

    static readonly Lids Awake = new(52, -74);
    static readonly Mouth Calm = new(13, 2.2f, 6);

    /// <summary>The blend shapes. Eyes and mouth have their own, so that one can blink with any mouth.</summary>
    static readonly (string Name, Lids Lids, Mouth Mouth)[] Faces =
    [
        ("Surprised", new(88, -100, 0, 1.18f), Calm), ("Angry", new(26, -50, 30), Calm), ("Happy", new(60, -12), Calm),
        // Closing lids move in straight lines, which cut through the ball: it shrinks out of their way.
        ("Eyes closed", new(-5, -19, 0, 0.9f), Calm),
        ("Mouth surprised", Awake, new(8, 10.5f, 0)), ("Mouth angry", Awake, new(13, 3, -7)), ("Mouth happy", Awake, new(20, 9, 8)),
    ];

    static readonly Vector3 EyeRadii = new(0.055f, 0.076f, 0.038f);
    static readonly Colour Black = new(0.035f, 0.03f, 0.045f);

    readonly Vector3 centre, radii;
    readonly List<MeshPart> parts = [];
    readonly List<Vector3>[] moves = Array.ConvertAll(Faces, static _ => new List<Vector3>()), turns = Array.ConvertAll(Faces, static _ => new List<Vector3>());

    FigureFace(Vector3 centre, Vector3 radii) => (this.centre, this.radii) = (centre, radii);

    /// <summary>The head with its face: lids in the slot of the skin, eyes and mouth in a second one.</summary>
    /// <param name="centre">The middle of the head where the skin grew.</param>
    public static Mesh Add(Mesh head, Vector3 centre, Vector3 radii, int bone)
    {
        var face = new FigureFace(centre, radii);
        face.AddStill(new MeshPart(head, default, Colour.White));
        face.AddEye(-1);
        face.AddEye(1);
        face.AddMouth();

        var whole = MeshKit.Merge(head.Name, [.. face.parts]);
        whole.Weights = new BoneWeight[whole.Positions.Length];
        Array.Fill(whole.Weights, new BoneWeight(bone, 1));
        head.Weights.CopyTo(whole.Weights, 0);
        whole.BindPoses = head.BindPoses;
        whole.BlendShapes = [.. Faces.Select((shape, i) => new BlendShape(shape.Name, [.. face.moves[i]], [.. face.turns[i]]))];
        return whole;
    }

    void AddEye(int side)
    {
        var way = Vector3.Transform(Vector3.UnitZ, Maths.FromEuler(3, side * 25, 0));
        var turned = Maths.LookRotation(way / radii, Vector3.UnitY);
        var at = centre + way * radii - Vector3.Transform(Vector3.UnitZ, turned) * 0.009f;
        AddLid(at, turned, side, upper: true);
        AddLid(at, turned, side, upper: false);
        AddBead(at, turned, MeshKit.Merge("Eye", new MeshPart(MeshKit.Sphere(1, 20)) { Scale = EyeRadii }), Vector3.Zero, Black);
        // Two glints, on the same side in both eyes as real light would set them.
        AddBead(at, turned, MeshKit.Sphere(0.0095f, 8), new Vector3(-0.3f, 0.4f, 0.68f) * EyeRadii, Colour.White);
        AddBead(at, turned, MeshKit.Sphere(0.005f, 8), new Vector3(0.35f, -0.4f, 0.74f) * EyeRadii, Colour.White);
    }

    void AddLid(Vector3 at, Quaternion turned, int side, bool upper)
    {
        var lid = Lid(Awake, upper, side);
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

    void AddBead(Vector3 at, Quaternion turned, Mesh mesh, Vector3 offset, Colour colour)
    {
        parts.Add(new MeshPart(mesh, at + Vector3.Transform(offset, turned), colour) { Angles = Maths.ToEuler(turned), Slot = 1 });
        foreach (var corner in mesh.Positions)
        {
            var place = Vector3.Transform(corner + offset, turned);
            for (var face = 0; face < Faces.Length; face++) moves[face].Add(place * (Faces[face].Lids.Bead - 1));
        }
        foreach (var turn in turns) turn.AddRange(new Vector3[mesh.Positions.Length]);
    }

    /// <summary>The mouth is a black ball pressed onto the head; each face presses it into another form.</summary>
    void AddMouth()
    {
        var ball = MeshKit.Sphere(1, 20);
        var mouth = ball.Copy();
        for (var i = 0; i < ball.Positions.Length; i++)
        {
            mouth.Positions[i] = Press(ball.Positions[i], Calm);
            for (var face = 0; face < Faces.Length; face++) moves[face].Add(Press(ball.Positions[i], Faces[face].Mouth) - mouth.Positions[i]);
        }
        foreach (var turn in turns) turn.AddRange(new Vector3[ball.Positions.Length]);
        parts.Add(new MeshPart(mouth, default, Black) { Slot = 1 });

        Vector3 Press(Vector3 corner, Mouth form)
        {
            var (across, up) = (corner.X, corner.Y);
            // A grin is flat above and round below.
            var pitch = 20 - across * across * form.Smile - up * form.Open * (up > 0 && form.Smile > 0 ? 0.5f : 1);
            return centre + Vector3.Transform(Vector3.UnitZ, Maths.FromEuler(pitch, across * form.Wide, 0)) * radii * (1 + corner.Z * 0.025f);
        }
    }

    /// <summary>Adds something that no face moves.</summary>
    void AddStill(MeshPart part)
    {
        parts.Add(part);
        foreach (var list in (ReadOnlySpan<List<Vector3>>)[.. moves, .. turns]) list.AddRange(new Vector3[part.Mesh.Positions.Length]);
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
                var edge = upper ? lids.Upper + lids.Tilt * side * MathF.Sin(across) : lids.Lower;
                var back = upper ? 125 : -125;
                // The upper lid runs from its edge up, the lower one up to its edge.
                var way = Math.Clamp(upper ? (row - 1) / (float)Rows : (Rows - row) / (float)Rows, 0, 1);
                var angle = (edge + (back - edge) * way) * Maths.ToRadians;
                var inner = row == (upper ? 0 : Rows + 1);
                var ball = new Vector3(MathF.Sin(across), MathF.Cos(across) * MathF.Sin(angle), MathF.Cos(across) * MathF.Cos(angle));
                var rim = new Vector3(0, -MathF.Cos(angle), MathF.Sin(angle)) * (upper ? 1 : -1);
                var outward = Vector3.Normalize(ball / EyeRadii);
                var normal = inner ? rim : way == 0 ? Vector3.Normalize(outward + rim) : outward;
                builder.Vertex(ball * EyeRadii * (inner ? 0.98f : 1.13f), normal);
            }
            if (row > 0) builder.Strip((row - 1) * (Columns + 1), row * (Columns + 1), Columns);
        }
        return builder.Build("Lid");
    }
}
