/*
 * Merging takes two passes over the parts. The first counts vertices and slots and finds which
 * optional arrays the result needs; the second copies each part's vertices, moved by its pose, and
 * then its triangles. Both halves of the second pass rely on the same running vertex offset, so it
 * may only advance once a part is completely copied.
 */
namespace Toybox;

/// <summary>Joins meshes into one. Skinned ones must have the same bones.</summary>
static class Merger
{
    public static Mesh Merge(string name, ReadOnlySpan<MeshPart> parts)
    {
        int vertexCount = 0, slots = 0;
        // One part with colours or coordinates is enough to give the result that array, but a
        // single part without weights leaves the whole result unskinned.
        bool coloured = false, textured = false, twice = false, owned = false, skinned = parts.Length > 0;
        foreach (var part in parts)
        {
            vertexCount += part.Mesh.Positions.Length;
            // A part at slot 1 with two submeshes needs three slots; parts that meet in a slot
            // share its triangle list.
            slots = Math.Max(slots, part.Slot + part.Mesh.SubMeshes.Length);
            coloured |= part.Colour is not null || part.Mesh.Colours.Length > 0;
            textured |= part.Mesh.Coordinates.Length > 0;
            twice |= part.Mesh.Coordinates2.Length > 0;
            owned |= part.Mesh.Own.Length > 0;
            skinned &= part.Mesh.Weights.Length > 0;
        }

        var merged = new Mesh { Name = name, Positions = new Vector3[vertexCount], Normals = new Vector3[vertexCount] };
        // White stays on the vertices of parts that bring no colour.
        if (coloured) merged.Paint(Colour.White);
        if (textured) merged.Coordinates = new Vector2[vertexCount];
        if (twice) merged.Coordinates2 = new Vector2[vertexCount];
        if (owned) merged.Own = new OwnPoint[vertexCount];
        if (skinned) (merged.Weights, merged.BindPoses) = (new BoneWeight[vertexCount], parts[0].Mesh.BindPoses);
        var triangles = Enumerable.Range(0, slots).Select(static _ => new List<int>()).ToArray();
        var first = 0;
        foreach (var part in parts)
        {
            Add(merged, part, first);
            for (var slot = 0; slot < part.Mesh.SubMeshes.Length; slot++) AddTriangles(triangles[part.Slot + slot], part, slot, first);
            first += part.Mesh.Positions.Length;
        }
        merged.SubMeshes = [.. triangles.Select(static list => list.ToArray())];
        merged.RecalculateBounds();
        return merged;
    }

    static void Add(Mesh merged, MeshPart part, int first)
    {
        var mesh = part.Mesh;
        var pose = part.Pose;
        // Normals turn with the inverse scale, so that flattened spheres are lit as flat.
        var turn = Matrix4x4.CreateFromQuaternion(Maths.FromEuler(part.Angles));
        for (var i = 0; i < mesh.Positions.Length; i++)
        {
            merged.Positions[first + i] = Vector3.Transform(mesh.Positions[i], pose);
            if (mesh.Normals.Length > i) merged.Normals[first + i] = Maths.Direction(Vector3.TransformNormal(mesh.Normals[i] / part.Scale, turn));
        }
        // An empty source is sliced at 0, since the merged array may be empty too and slicing it
        // at a later offset would throw.
        mesh.Coordinates.CopyTo(merged.Coordinates.AsSpan(mesh.Coordinates.Length > 0 ? first : 0));
        mesh.Coordinates2.CopyTo(merged.Coordinates2.AsSpan(mesh.Coordinates2.Length > 0 ? first : 0));
        mesh.Own.CopyTo(merged.Own.AsSpan(mesh.Own.Length > 0 ? first : 0));
        if (merged.Weights.Length > 0) mesh.Weights.CopyTo(merged.Weights, first);
        if (part.Colour is { } colour) merged.Colours.AsSpan(first, mesh.Positions.Length).Fill(colour);
        else mesh.Colours.CopyTo(merged.Colours.AsSpan(mesh.Colours.Length > 0 ? first : 0));
    }

    static void AddTriangles(List<int> triangles, MeshPart part, int slot, int first)
    {
        // An odd number of negative scales turns triangles inside out, so two corners swap: with
        // scale (-1, 1, 1), corners 0, 1, 2 become 0, 2, 1.
        var mirrored = part.Scale.X * part.Scale.Y * part.Scale.Z < 0;
        var indices = part.Mesh.SubMeshes[slot];
        for (var i = 0; i + 2 < indices.Length; i += 3)
        {
            triangles.Add(first + indices[i]);
            triangles.Add(first + indices[mirrored ? i + 2 : i + 1]);
            triangles.Add(first + indices[mirrored ? i + 1 : i + 2]);
        }
    }
}
