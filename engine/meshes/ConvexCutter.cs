namespace Toybox;

/// <summary>A convex piece of a cut mesh, in the mesh's space.</summary>
/// <param name="Seams">The edges along which its cuts meet the outer surface.</param>
public sealed record ConvexCell(Mesh Mesh, ConvexCell.Seam[] Seams)
{
    public readonly record struct Seam(Vector3 From, Vector3 To, Vector3 Normal);
}

/// <summary>Cuts a closed convex mesh into closed convex pieces that fill it. The outside keeps its colours and coordinates.</summary>
public static class ConvexCutter
{
    /// <summary>Vertices closer than this to a plane count as on it, and vertices closer than this to each other as one.</summary>
    const float Tolerance = 1e-5f;

    /// <summary>
    /// Cuts a mesh into Voronoi cells: for each site, the part that is nearer to it than to any other. Sites without a part are
    /// left out.
    /// </summary>
    /// <param name="inside">Gives the colour of a cut from that of the surface beside it.</param>
    public static List<ConvexCell> Voronoi(Mesh whole, ReadOnlySpan<Vector3> sites, Func<Colour, Colour> inside)
    {
        var surface = whole.SubMeshes.SelectMany(static corners => corners.Chunk(3))
            .Select(triangle => new Face([.. triangle.Select(index => Vertex.Of(whole, index))], null)).ToList();
        var cells = new List<ConvexCell>();
        foreach (var site in sites)
        {
            var faces = surface;
            var planes = new List<Plane>();
            foreach (var other in sites)
            {
                if (other == site) continue;
                var normal = Vector3.Normalize(other - site);
                planes.Add(new Plane(normal, -Vector3.Dot(normal, (site + other) / 2)));
                faces = Clip(faces, planes[^1]);
            }
            if (faces.Count >= 4) cells.Add(new ConvexCell(Build(whole, faces, inside), Seams(faces, planes)));
        }
        return cells;
    }

    /// <summary>Clips faces to the space behind a plane, and closes the hole.</summary>
    static List<Face> Clip(List<Face> faces, Plane plane)
    {
        if (faces.TrueForAll(face => face.Corners.TrueForAll(corner => Height(plane, corner) <= Tolerance))) return faces;
        List<Face> kept = [];
        List<Vertex> rim = [];
        foreach (var face in faces)
        {
            List<Vertex> corners = [];
            for (var i = 0; i < face.Corners.Count; i++)
            {
                Vertex from = face.Corners[i], to = face.Corners[(i + 1) % face.Corners.Count];
                float fromHeight = Height(plane, from), toHeight = Height(plane, to);
                if (fromHeight <= Tolerance) corners.Add(from);
                if (Math.Min(fromHeight, toHeight) < -Tolerance && Math.Max(fromHeight, toHeight) > Tolerance)
                    corners.Add(Vertex.Lerp(from, to, fromHeight / (fromHeight - toHeight)));
            }
            foreach (var corner in corners)
                if (On(plane, corner) && !rim.Exists(met => Vector3.Distance(met.Position, corner.Position) < Tolerance)) rim.Add(corner);
            if (corners.Count >= 3) kept.Add(face with { Corners = corners });
        }
        if (rim.Count >= 3) kept.Add(new Face(Around(rim, plane.Normal), plane.Normal));
        return kept;
    }

    /// <summary>Puts the corners of a convex outline in the order in which a face with this normal has them.</summary>
    static List<Vertex> Around(List<Vertex> rim, Vector3 normal)
    {
        var middle = Middle(rim).Position;
        var first = Vector3.Normalize(rim[0].Position - middle);
        var second = Vector3.Cross(normal, first);
        return [.. rim.OrderBy(corner => MathF.Atan2(Vector3.Dot(corner.Position - middle, second), Vector3.Dot(corner.Position - middle, first)))];
    }

    static Mesh Build(Mesh whole, List<Face> faces, Func<Colour, Colour> inside)
    {
        List<Vertex> vertices = [];
        List<int> triangles = [];
        foreach (var (corners, cut) in faces)
        {
            var first = vertices.Count;
            if (cut is not { } normal)
            {
                vertices.AddRange(corners);
                for (var i = 2; i < corners.Count; i++) triangles.AddRange([first, first + i - 1, first + i]);
                continue;
            }
            // A fan from the middle, because many corners of a cut lie on one line.
            vertices.AddRange(corners.Prepend(Middle(corners)).Select(corner => corner with
            {
                Normal = normal,
                Colour = inside(corner.Colour),
                Own = corner.Own with { Face = (float)FaceKind.Free },
            }));
            for (var i = 0; i < corners.Count; i++) triangles.AddRange([first, first + 1 + i, first + 1 + (i + 1) % corners.Count]);
        }
        var mesh = new Mesh
        {
            Name = whole.Name + " cell",
            Positions = [.. vertices.Select(static vertex => vertex.Position)],
            Normals = [.. vertices.Select(static vertex => Maths.Direction(vertex.Normal))],
            Colours = [.. vertices.Select(static vertex => vertex.Colour)],
            Tangents = whole.Tangents.Length == 0 ? [] : [.. vertices.Select(static vertex => vertex.Tangent)],
            Own = whole.Own.Length == 0 ? [] : [.. vertices.Select(static vertex => vertex.Own)],
            Coordinates = Channel(whole.Coordinates, static vertex => new(vertex.Low.X, vertex.Low.Y)),
            Coordinates2 = Channel(whole.Coordinates2, static vertex => new(vertex.Low.Z, vertex.Low.W)),
            Coordinates3 = Channel(whole.Coordinates3, static vertex => new(vertex.High.X, vertex.High.Y)),
            Coordinates4 = Channel(whole.Coordinates4, static vertex => new(vertex.High.Z, vertex.High.W)),
            SubMeshes = [[.. triangles]],
        };
        mesh.RecalculateBounds();
        return mesh;

        Vector2[] Channel(Vector2[] source, Func<Vertex, Vector2> read) => source.Length == 0 ? [] : [.. vertices.Select(read)];
    }

    static ConvexCell.Seam[] Seams(List<Face> faces, List<Plane> planes) =>
    [
        .. faces.Where(static face => face.Cut is null)
            .SelectMany(static face => face.Corners.Select((corner, i) => (From: corner, To: face.Corners[(i + 1) % face.Corners.Count])))
            .Where(edge => planes.Exists(plane => On(plane, edge.From) && On(plane, edge.To)))
            .Select(static edge => new ConvexCell.Seam(edge.From.Position, edge.To.Position, Maths.Direction(edge.From.Normal + edge.To.Normal))),
    ];

    static float Height(Plane plane, Vertex vertex) => Plane.DotCoordinate(plane, vertex.Position);

    static bool On(Plane plane, Vertex vertex) => MathF.Abs(Height(plane, vertex)) <= Tolerance;

    static Vertex Middle(List<Vertex> corners)
    {
        var middle = corners[0];
        for (var i = 1; i < corners.Count; i++) middle = Vertex.Lerp(middle, corners[i], 1f / (i + 1));
        return middle;
    }

    /// <param name="Cut">The normal of a cut; null for a face of the outer surface.</param>
    sealed record Face(List<Vertex> Corners, Vector3? Cut);

    /// <param name="Low">The first two sets of coordinates; <paramref name="High"/> the other two.</param>
    readonly record struct Vertex(Vector3 Position, Vector3 Normal, Colour Colour, Vector4 Tangent, Vector4 Low, Vector4 High, OwnPoint Own)
    {
        public static Vertex Of(Mesh mesh, int i) => new(
            mesh.Positions[i], mesh.Normals.ElementAtOrDefault(i), mesh.Colours.Length > 0 ? mesh.Colours[i] : Colour.White,
            mesh.Tangents.ElementAtOrDefault(i), Pair(mesh.Coordinates, mesh.Coordinates2, i), Pair(mesh.Coordinates3, mesh.Coordinates4, i),
            mesh.Own.ElementAtOrDefault(i));

        public static Vertex Lerp(Vertex a, Vertex b, float share) => new(
            Vector3.Lerp(a.Position, b.Position, share), Vector3.Lerp(a.Normal, b.Normal, share), Colour.Lerp(a.Colour, b.Colour, share),
            Vector4.Lerp(a.Tangent, b.Tangent, share), Vector4.Lerp(a.Low, b.Low, share), Vector4.Lerp(a.High, b.High, share),
            OwnPoint.Lerp(a.Own, b.Own, share));

        static Vector4 Pair(Vector2[] first, Vector2[] second, int i) =>
            new(first.ElementAtOrDefault(i), second.ElementAtOrDefault(i).X, second.ElementAtOrDefault(i).Y);
    }
}
