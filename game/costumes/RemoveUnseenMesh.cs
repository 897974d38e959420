namespace Costumes;

/// <summary>Drops the triangles of a skin that cloth covers wholly.</summary>
public sealed class RemoveUnseenMesh
{
    /// <summary>A copy of the skin without them. Only its first slot is skin; a face lies in the later ones.</summary>
    public Mesh Trim(Mesh skin, IReadOnlyList<Garment> garments)
    {
        var trimmed = skin.Copy();
        trimmed.SubMeshes[0] = [.. skin.SubMeshes[0].Chunk(3).Where(IsSeen).SelectMany(static triangle => triangle)];
        return trimmed;

        bool IsSeen(int[] triangle) => !garments.Any(garment => triangle.All(corner => garment.Covered.Contains(skin.Positions[corner])));
    }
}
