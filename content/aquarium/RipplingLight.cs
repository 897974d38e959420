namespace KZ.Content;

/// <summary>Draws the ripples of light that water throws on things near it.</summary>
static class RipplingLight
{
    /// <summary>Lays a flat box of ripples just off a surface. Their light is added to the picture.</summary>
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
