namespace KZ.Content;

/// <summary>Parts that the looks of hill, flag and base share.</summary>
static class ModeLooks
{
    /// <summary>Adds a child that shows a mesh with vertex colours. The mesh is made once and shared.</summary>
    public static MeshRenderer Show(GameObject thing, string name, Func<Mesh> build)
    {
        var renderer = new GameObject(name, thing.Transform).Add<MeshRenderer>();
        renderer.Mesh = SharedAssets.GetOrAdd(name, build);
        renderer.SharedMaterial = SharedAssets.GetOrAdd("Felt of the modes", static () => ToySet.Paint("Felt", smoothness: 0.12f));
        return renderer;
    }

    /// <summary>The point at one of several equal steps round a circle, which begins at +z.</summary>
    public static Vector3 Round(int place, int places, float radius) =>
        Vector3.Transform(Vector3.UnitZ * radius, Maths.FromEuler(0, 360f * place / places, 0));
}
