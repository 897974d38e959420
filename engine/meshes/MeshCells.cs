namespace Toybox;

/// <summary>Cuts a mesh along a grid, so that each piece is culled, and chooses its lamps, by itself.</summary>
public static class MeshCells
{
    /// <summary>
    /// The number of cells to each side of the middle one. The outermost are endless, or a wide floor would become thousands.
    /// </summary>
    const int CellsPerSide = 4;

    readonly record struct Vertex(Vector3 Position, Vector3 Normal, Vector2 Coordinate, Colour Colour, OwnPoint Own);

    sealed class Cell(int slots)
    {
        public readonly OrderedDictionary<Vertex, int> Vertices = [];
        public readonly List<int>[] Indices = [.. Enumerable.Range(0, slots).Select(static _ => new List<int>())];
    }

    /// <summary>Cuts a mesh into cubes of a size, one of them centred on the origin.</summary>
    /// <remarks>The pieces keep positions, normals, first and own coordinates, colours and material slots.</remarks>
    public static List<Mesh> Cut(Mesh mesh, float size)
    {
        var cells = new OrderedDictionary<Vector3, Cell>();
        for (var slot = 0; slot < mesh.SubMeshes.Length; slot++)
        {
            var indices = mesh.SubMeshes[slot];
            for (var i = 0; i + 2 < indices.Length; i += 3) Place([At(indices[i]), At(indices[i + 1]), At(indices[i + 2])], slot);
        }
        return [.. cells.Values.Select(cell => Build(mesh, cell))];

        Vertex At(int index) =>
            new(mesh.Positions[index], Or(mesh.Normals, index), Or(mesh.Coordinates, index), Or(mesh.Colours, index), Or(mesh.Own, index));

        void Place(ReadOnlySpan<Vertex> polygon, int slot)
        {
            var (least, most) = (polygon[0].Position, polygon[0].Position);
            foreach (var vertex in polygon) (least, most) = (Vector3.Min(least, vertex.Position), Vector3.Max(most, vertex.Position));
            for (var axis = 0; axis < 3; axis++)
            {
                for (var number = -CellsPerSide; number < CellsPerSide; number++)
                {
                    var plane = (number + 0.5f) * size;
                    if (!(least[axis] < plane && plane < most[axis])) continue;
                    Place(Clip(polygon, axis, plane, -1), slot);
                    Place(Clip(polygon, axis, plane, 1), slot);
                    return;
                }
            }
            var key = Vector3.Clamp(Vector3.Round((least + most) / 2 / size), new Vector3(-CellsPerSide), new Vector3(CellsPerSide));
            if (!cells.TryGetValue(key, out var cell)) cells[key] = cell = new Cell(mesh.SubMeshes.Length);
            for (var i = 2; i < polygon.Length; i++)
            {
                foreach (var vertex in (ReadOnlySpan<Vertex>)[polygon[0], polygon[i - 1], polygon[i]])
                {
                    if (!cell.Vertices.TryGetValue(vertex, out var index)) cell.Vertices.Add(vertex, index = cell.Vertices.Count);
                    cell.Indices[slot].Add(index);
                }
            }
        }
    }

    static T Or<T>(T[] values, int index) where T : struct => values.Length > 0 ? values[index] : default;

    /// <summary>Clips a convex polygon to one side of a plane.</summary>
    static Vertex[] Clip(ReadOnlySpan<Vertex> polygon, int axis, float plane, int side)
    {
        var kept = new List<Vertex>();
        for (var i = 0; i < polygon.Length; i++)
        {
            var (from, to) = (polygon[i], polygon[(i + 1) % polygon.Length]);
            if ((from.Position[axis] - plane) * side >= 0) kept.Add(from);
            // Always from the lower end, so that two triangles cut their common edge at the very same point.
            var (low, high) = from.Position[axis] < to.Position[axis] ? (from, to) : (to, from);
            if (!(low.Position[axis] < plane && plane < high.Position[axis])) continue;
            var share = (plane - low.Position[axis]) / (high.Position[axis] - low.Position[axis]);
            var position = Vector3.Lerp(low.Position, high.Position, share);
            position[axis] = plane;
            kept.Add(new Vertex(position, Vector3.Lerp(low.Normal, high.Normal, share),
                Vector2.Lerp(low.Coordinate, high.Coordinate, share), Colour.Lerp(low.Colour, high.Colour, share),
                OwnPoint.Lerp(low.Own, high.Own, share)));
        }
        return [.. kept];
    }

    static Mesh Build(Mesh whole, Cell cell)
    {
        var piece = new Mesh
        {
            Name = whole.Name,
            Positions = Take(whole.Positions, static vertex => vertex.Position),
            Normals = Take(whole.Normals, static vertex => vertex.Normal),
            Coordinates = Take(whole.Coordinates, static vertex => vertex.Coordinate),
            Colours = Take(whole.Colours, static vertex => vertex.Colour),
            Own = Take(whole.Own, static vertex => vertex.Own),
            SubMeshes = Array.ConvertAll(cell.Indices, static indices => indices.ToArray()),
        };
        piece.RecalculateBounds();
        return piece;

        T[] Take<T>(T[] source, Func<Vertex, T> read) => source.Length > 0 ? [.. cell.Vertices.Keys.Select(read)] : [];
    }
}
