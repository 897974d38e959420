using System.Runtime.InteropServices;

namespace Toybox;

/// <summary>Collects vertices and triangles and makes a mesh of them. Triangles run clockwise as seen from outside.</summary>
public sealed class MeshBuilder
{
    readonly List<Vector3> positions = [], normals = [];
    readonly List<Vector2> coordinates = [];
    readonly List<int> indices = [];

    /// <summary>Adds a vertex and gives its index.</summary>
    public int Vertex(Vector3 position, Vector3 normal, Vector2 coordinate = default)
    {
        positions.Add(position);
        normals.Add(normal);
        coordinates.Add(coordinate);
        return positions.Count - 1;
    }

    /// <summary>Adds a triangle; one without an area is left out.</summary>
    public void Triangle(int a, int b, int c)
    {
        Vector3 p = positions[a], q = positions[b], r = positions[c];
        if (p == q || q == r || r == p) return;
        indices.Add(a);
        indices.Add(b);
        indices.Add(c);
    }

    /// <summary>Adds two triangles between four vertices that run clockwise.</summary>
    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    /// <summary>
    /// Joins two rows of vertices with quads. Seen from outside, the second row lies above the first, and both run to the right.
    /// </summary>
    public void Strip(int lower, int upper, int steps)
    {
        for (var i = 0; i < steps; i++) Quad(lower + i, upper + i, upper + i + 1, lower + i + 1);
    }

    /// <summary>Adds the triangles of an outline whose vertices start at an index; turned, they face the other way.</summary>
    internal void Fill(int first, List<(int A, int B, int C)> triangles, bool turned)
    {
        foreach (var (a, b, c) in triangles) Triangle(first + a, first + (turned ? c : b), first + (turned ? b : c));
    }

    /// <summary>The finished mesh, with its bounds.</summary>
    public Mesh Build(string name, MeshForm form = MeshForm.Free)
    {
        var mesh = new Mesh
        {
            Name = name,
            Form = form,
            Positions = [.. positions],
            Normals = [.. normals],
            Coordinates = [.. coordinates],
            SubMeshes = [[.. indices]],
        };
        mesh.RecalculateBounds();
        return mesh;
    }

    internal ReadOnlySpan<Vector3> Positions => CollectionsMarshal.AsSpan(positions);
}
