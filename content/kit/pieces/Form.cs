namespace KZ.Content;

/// <summary>A shape in a stuff. Its mesh and its collider come from the same measures, so they cannot differ.</summary>
sealed class Form
{
    readonly Lazy<Mesh> mesh;
    readonly Func<GameObject, Form, Collider?> collide;
    readonly Vector3? size;

    Form(Stuff stuff, Func<Mesh> mesh, Func<GameObject, Form, Collider?> collide, Vector3? size = null)
    {
        Stuff = stuff;
        this.mesh = new(mesh);
        this.collide = collide;
        this.size = size;
    }

    public Stuff Stuff { get; }
    public Mesh Mesh => mesh.Value;
    public bool IsBox { get; private init; }
    bool IsDressed { get; init; }
    public Bounds Bounds => size is { } known ? new Bounds(default, known / 2) : Bounds.Around(Mesh.Positions);

    /// <summary>The mass in kilograms. A round shape is taken to fill five eighths of its box.</summary>
    public float Mass => Bounds.Extents is var half ? Stuff.Density * half.X * half.Y * half.Z * (IsBox ? 8 : 5) : 0;

    public static Form Box(Vector3 size, Stuff stuff) => new(stuff,
        () => MeshKit.Box(size, Math.Min(stuff.Bevel * stuff.Scale, Math.Min(size.X, Math.Min(size.Y, size.Z)) / 3),
            stuff.Bevel > 0.2f ? 2 : 1),
        (thing, _) => thing.Add<BoxCollider>(box => box.Size = size), size)
    { IsBox = true };

    public static Form Ball(float radius, Stuff stuff) => new(stuff, () => MeshKit.Sphere(radius, SidesFor(radius)),
        (thing, _) => thing.Add<SphereCollider>(sphere => sphere.Radius = radius), new(2 * radius));

    public static Form Rod(float radius, float length, Stuff stuff) => new(stuff,
        () => MeshKit.Capsule(radius, length + 2 * radius, SidesFor(radius)),
        (thing, _) => thing.Add<CapsuleCollider>(capsule => (capsule.Radius, capsule.Height) = (radius, length + 2 * radius)),
        new(2 * radius, length + 2 * radius, 2 * radius));

    public static Form Cone(float bottom, float top, float height, Stuff stuff) => Hull(() => MeshKit.Cone(bottom, top, height,
        top > 0 ? Math.Min(stuff.Bevel, Math.Min(Math.Min(bottom, top), height) / 3) : 0, SidesFor(Math.Max(bottom, top))), stuff);

    public static Form Egg(Vector3 radii, Stuff stuff) => Hull(() => MeshKit.Merge("Egg",
        new MeshPart(MeshKit.Sphere(1, Math.Min(SidesFor(Math.Max(radii.X, Math.Max(radii.Y, radii.Z))), 24))) { Scale = radii }), stuff);

    public static Form Hull(Func<Mesh> mesh, Stuff stuff) =>
        new(stuff, mesh, static (thing, form) => thing.Add<MeshCollider>(hull => (hull.Mesh, hull.Convex) = (form.Mesh, true)));

    /// <summary>A mesh without a collider, for a piece whose colliders are pieces of their own.</summary>
    public static Form Ghost(Func<Mesh> mesh, Stuff stuff) => new(stuff, mesh, static (_, _) => null);

    /// <summary>A mesh that already has the dye and coordinates of its stuff.</summary>
    public static Form Dressed(Mesh look, Stuff stuff) => new(stuff, () => look, static (_, _) => null) { IsDressed = true };

    /// <summary>The number of sides with which a circle looks round from the game's camera.</summary>
    public static int SidesFor(float radius) => Math.Clamp((int)(MathF.Sqrt(radius) * 7) * 4, 8, 56);

    /// <param name="seed">Lets equal pieces show different parts of the pattern.</param>
    public Mesh Look(int seed) => IsDressed ? Mesh : Stuff.Dress(Mesh, seed);

    public Collider? AddCollider(GameObject thing) => collide(thing, this);
}
