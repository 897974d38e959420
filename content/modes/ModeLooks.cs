namespace KZ.Content;

/// <summary>What the looks of hill, flag and base share.</summary>
static class ModeLooks
{
    /// <summary>A child that shows a mesh, which is made once and painted by its vertices.</summary>
    public static MeshRenderer Show(GameObject thing, string name, Func<Mesh> build)
    {
        var renderer = new GameObject(name, thing.Transform).Add<MeshRenderer>();
        renderer.Mesh = SharedAssets.GetOrAdd(name, build);
        renderer.SharedMaterial = SharedAssets.GetOrAdd("Felt of the modes", static () => ToySet.Paint("Felt", smoothness: 0.12f));
        return renderer;
    }

    /// <summary>One of so many places round a circle, beginning at +z.</summary>
    public static Vector3 Round(int place, int places, float radius) =>
        Vector3.Transform(Vector3.UnitZ * radius, Maths.FromEuler(0, 360f * place / places, 0));
}
