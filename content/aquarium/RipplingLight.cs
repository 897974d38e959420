namespace KZ.Content;

/// <summary>The net of light that water throws on what is near it.</summary>
static class RipplingLight
{
    /// <summary>A flat box of it just off a surface; it only adds to what is there.</summary>
    public static void Lay(Transform? on, Vector3 at, Vector3 size, float strength)
    {
        var light = new GameObject("Rippling light", on);
        light.Transform.LocalPosition = at;
        var sheet = MeshKit.Box(size.WithElement(size.Y <= size.Z ? 1 : 2, 0.002f), 0).Paint(new Colour(0.6f, 0.92f, 1, strength));
        light.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = sheet;
            renderer.CastsShadows = false;
            renderer.SharedMaterial = SharedAssets.GetOrAdd("Aquarium/Ripples", static () => Material.Make("KerfuffleZoo/Surface/Ripples")!);
        });
    }
}
