namespace KZ.Show;

/// <summary>What the physics scenes are made of.</summary>
static class PhysicsParts
{
    /// <summary>A fixed floor whose upper side lies at height 0.</summary>
    public static void Ground(float size) => Fixed("Ground", new Vector3(0, -0.5f, 0), new Vector3(size, 1, size));

    public static GameObject Fixed(string name, Vector3 position, Vector3 size)
    {
        var thing = new GameObject(name);
        thing.Transform.Position = position;
        thing.Add<BoxCollider>(box => box.Size = size);
        return thing;
    }

    public static Body Box(string name, Vector3 position, Vector3 size, float mass)
    {
        var thing = Fixed(name, position, size);
        return thing.Add<Body>(body => body.Mass = mass);
    }

    /// <summary>Shows the shapes that collide, seen from a place.</summary>
    public static void View(Vector3 from, Vector3 at)
    {
    }
}
