namespace KZ.Show;

/// <summary>Building blocks of the physics scenes.</summary>
static class PhysicsParts
{
    static readonly Colour Floor = new(0.6f, 0.7f, 0.6f), Wood = new(0.85f, 0.68f, 0.48f);

    /// <summary>A fixed floor whose upper side lies at height 0.</summary>
    public static void Ground(float size) => Fixed("Ground", new Vector3(0, -0.5f, 0), new Vector3(size, 1, size), Floor);

    public static GameObject Fixed(string name, Vector3 position, Vector3 size, Colour? colour = null)
    {
        var thing = new GameObject(name);
        thing.Transform.Position = position;
        thing.Add<BoxCollider>(box => box.Size = size);
        thing.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = MeshKit.Box(size, Math.Min(0.05f, Math.Min(size.X, Math.Min(size.Y, size.Z)) / 4));
            renderer.SharedMaterial = Material.Lit(colour ?? Wood, name);
        });
        return thing;
    }

    public static Body Box(string name, Vector3 position, Vector3 size, float mass, Colour? colour = null) =>
        Fixed(name, position, size, colour).Add<Body>(body => body.Mass = mass);

    /// <summary>A sun, a camera at a place, and lines around all that collides.</summary>
    public static void View(Vector3 from, Vector3 at)
    {
        ShowScene.Sun(Colour.White, 1, new Vector3(0.5f, -0.8f, 0.6f));
        ShowScene.Look(from, at, 45);
        Physics.Drawn = true;
    }
}
