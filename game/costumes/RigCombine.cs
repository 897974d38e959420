namespace Costumes;

/// <summary>Binds garments to a wearer's bones, by name.</summary>
public sealed class RigCombine
{
    /// <summary>
    /// Creates a renderer below the wearer, with its own materials. Bones that the wearer lacks are replaced by the root.
    /// </summary>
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
