namespace Costumes;

/// <summary>Ties garments to a wearer's bones, by their names.</summary>
public sealed class RigCombine
{
    /// <summary>A new renderer below the wearer, with materials of its own. A bone that the wearer lacks stays with its root.</summary>
    public SkinnedRenderer Bind(string name, Garment garment, Transform wearer)
    {
        var shader = Shader.Find(garment.Shader)!;
        return new GameObject(name, wearer) { Layer = wearer.GameObject.Layer }.Add<SkinnedRenderer>(renderer =>
        {
            renderer.Mesh = garment.Mesh;
            renderer.Bones = Array.ConvertAll(garment.Bones, bone => wearer.FindDeep(bone).Live() ?? wearer);
            renderer.Materials = Array.ConvertAll(garment.Materials, material => new Material(shader) { Name = material });
        });
    }
}
