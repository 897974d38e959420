/// <summary>The meshes and materials of a finished atlas.</summary>
public sealed class Vx3DAtlasData : Asset
{
    public List<Mesh> meshes = [];
    public Material? staticMat, dynamicMat;

    public Mesh? GetMeshWithModelName(string name) => meshes.Find(mesh => mesh.Name == name);
}
