namespace Costumes;

/// <summary>Removes the triangles of a skin that cloth covers completely.</summary>
public sealed class RemoveUnseenMesh
{
    /// <summary>A copy of the skin without the covered triangles. Only its first slot is skin; the later ones hold a face.</summary>
    public Mesh Trim(Mesh skin, IReadOnlyList<Garment> garments)
    {
        var trimmed = skin.Copy();
        trimmed.SubMeshes[0] = Seen(skin.SubMeshes[0]);
        if (skin.Far is { } far) trimmed.Far = far with { SubMeshes = [Seen(far.SubMeshes[0]), .. far.SubMeshes[1..]] };
        return trimmed;

        int[] Seen(int[] corners) => [.. corners.Chunk(3).Where(IsSeen).SelectMany(static triangle => triangle)];

        bool IsSeen(int[] triangle) => !garments.Any(garment => triangle.All(corner => garment.Covered.Contains(skin.Positions[corner])));
    }
}
