using static System.MathF;

namespace KZ.Content;

/// <summary>Triangles of the cub's skin, cut to a pattern. Raised above the skin they are cloth, which bends as the skin does.</summary>
sealed class Cloth
{
    /// <summary>The distance inside every edge from which the skin below is hidden, and need not be drawn.</summary>
    const float Overlap = 0.03f;

    const int HemSteps = 4;

    readonly List<Stitch[]> faces;
    readonly List<(Stitch From, Stitch To, DistanceField Pattern)> edges;

    Cloth(List<Stitch[]> faces, List<(Stitch, Stitch, DistanceField)> edges, Vector3[] covered)
    {
        this.faces = faces;
        this.edges = edges;
        Covered = covered;
    }

    /// <summary>The vertices of the skin that the cloth hides.</summary>
    public Vector3[] Covered { get; }

    /// <summary>Takes whole regions of the skin.</summary>
    public static Cloth Of(SkinRegion regions)
    {
        var skin = CubSkin.Of(regions);
        var faces = skin.SubMeshes[0].Select(i => new Stitch(skin.Positions[i], skin.Normals[i], skin.Weights[i])).Chunk(3);
        return new([.. faces], [], skin.Positions);
    }

    /// <summary>Keeps the cloth inside a pattern. The cut gets a hem, unless it is a seam to more cloth.</summary>
    public Cloth Inside(DistanceField pattern, bool seam = false)
    {
        var kept = new Cloth([], [], Array.FindAll(Covered, at => pattern(at) < -Overlap));
        foreach (var face in faces)
        {
            List<Stitch> corners = [], cuts = [];
            for (var i = 0; i < face.Length; i++)
            {
                if (pattern(face[i].At) < 0) corners.Add(face[i]);
                if (Crossing(face[i], face[(i + 1) % face.Length], pattern) is not { } cut) continue;
                corners.Add(cut);
                cuts.Add(cut);
            }
            if (corners.Count > 2) kept.faces.Add([.. corners]);
            if (cuts.Count == 2 && !seam) kept.edges.Add((cuts[0], cuts[1], pattern));
        }
        foreach (var (from, to, older) in edges)
        {
            var startsInside = pattern(from.At) < 0;
            if (Crossing(from, to, pattern) is { } cut) kept.edges.Add((startsInside ? from : to, cut, older));
            else if (startsInside) kept.edges.Add((from, to, older));
        }
        return kept;
    }

    public Cloth Outside(DistanceField pattern, bool seam = false) => Inside(at => -pattern(at), seam);
    public Cloth Above(float height, bool seam = false) => Inside(at => height - at.Y, seam);
    public Cloth Below(float height, bool seam = false) => Inside(at => at.Y - height, seam);

    /// <summary>The point of the cloth that is nearest to a place.</summary>
    public Stitch Near(Vector3 place)
    {
        var nearest = faces.SelectMany(static face => face).MinBy(stitch => Vector3.DistanceSquared(stitch.At, place));
        return nearest with { At = nearest.At + Maths.OnPlane(place - nearest.At, nearest.Normal) };
    }

    /// <summary>The mesh of the cloth, raised above the skin.</summary>
    public Mesh Sheet(float lift)
    {
        var sewn = new Sewn();
        foreach (var face in faces) sewn.Add(Array.ConvertAll(face, stitch => stitch with { At = stitch.Lifted(lift) }));
        return sewn.Build();
    }

    /// <summary>The mesh of a rounded hem along the edges, which reaches down to the skin.</summary>
    public Mesh Hem(float lift, float radius)
    {
        var sewn = new Sewn();
        foreach (var (from, to, pattern) in edges)
            for (var step = 0; step < HemSteps; step++)
                sewn.Add(Roll(from, pattern, step), Roll(to, pattern, step), Roll(to, pattern, step + 1), Roll(from, pattern, step + 1));
        return sewn.Build();

        Stitch Roll(Stitch edge, DistanceField pattern, int step)
        {
            var outward = Maths.Direction(Maths.OnPlane(Clay.Normal(pattern, edge.At), edge.Normal));
            var (up, across) = SinCos(PI * (1 - step / (HemSteps - 1f)));
            if (step == HemSteps) return edge with { At = edge.At + outward * radius * 0.5f, Normal = outward };
            var normal = outward * across + edge.Normal * up;
            return edge with { At = edge.Lifted(lift - radius * 0.1f) + normal * radius, Normal = normal };
        }
    }

    static Stitch? Crossing(Stitch one, Stitch other, DistanceField pattern)
    {
        float first = pattern(one.At), second = pattern(other.At);
        if (first < 0 == second < 0) return null;
        // The interpolation always starts from the inside, so that both faces at an edge find exactly the same point.
        return first < 0 ? Stitch.Between(one, other, first / (first - second)) : Stitch.Between(other, one, second / (second - first));
    }

    /// <summary>Builds a mesh of polygons that share equal vertices, and face the way of their normals.</summary>
    sealed class Sewn
    {
        readonly MeshBuilder builder = new();
        readonly Dictionary<Stitch, int> indices = [];
        readonly List<BoneWeight> weights = [];

        public void Add(params Stitch[] polygon)
        {
            for (var i = 2; i < polygon.Length; i++)
            {
                var (a, b, c) = (polygon[0], polygon[i - 1], polygon[i]);
                if (Vector3.Dot(Vector3.Cross(b.At - a.At, c.At - a.At), a.Normal + b.Normal + c.Normal) < 0) (b, c) = (c, b);
                builder.Triangle(Index(a), Index(b), Index(c));
            }
        }

        public Mesh Build()
        {
            var mesh = builder.Build("Cloth");
            mesh.Weights = [.. weights];
            return mesh;
        }

        int Index(Stitch stitch)
        {
            if (indices.TryGetValue(stitch, out var index)) return index;
            weights.Add(stitch.Weight);
            return indices[stitch] = builder.Vertex(stitch.At, stitch.Normal);
        }
    }
}
