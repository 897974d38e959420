using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>The colours of water: where it is shallow, where it is deep, and of its foam.</summary>
public sealed record WaterLook(Colour Shallow, Colour Deep, Colour Foam)
{
    public static WaterLook Bath => new(new(0.72f, 0.93f, 0.95f), new(0.20f, 0.55f, 0.68f), new(1, 1, 1));
    public static WaterLook Paddling => new(new(0.70f, 0.92f, 0.98f), new(0.22f, 0.52f, 0.76f), new(1, 0.98f, 0.94f));
    public static WaterLook Stream => new(new(0.78f, 0.92f, 0.84f), new(0.20f, 0.48f, 0.46f), new(0.96f, 1, 0.95f));
    public static WaterLook Polar => new(new(0.76f, 0.92f, 0.98f), new(0.14f, 0.36f, 0.55f), new(0.94f, 0.98f, 1));
    public static WaterLook Tank => new(new(0.62f, 0.88f, 0.96f), new(0.08f, 0.28f, 0.55f), new(0.85f, 0.96f, 1));
    public static WaterLook Suds => new(new(0.86f, 0.92f, 0.90f), new(0.50f, 0.66f, 0.66f), new(1, 0.97f, 0.98f));
}

/// <summary>Builds liquids, and makes things float in them. Water kills nobody: a stage that wants that adds a kill volume.</summary>
public static class Water
{
    /// <summary>The least height of a body for buoyancy. Thinner things would be flicked out of the water within one step.</summary>
    const float LeastHeight = 0.2f;

    /// <summary>
    /// Builds a box of water with its surface, splashes and sounds. The surface's material is that of its child "Surface".
    /// </summary>
    /// <param name="top">The middle of the surface.</param>
    /// <param name="size">The width, depth and length. Let the box reach into the walls and the floor around it.</param>
    /// <param name="round">Whether only the ellipse within the box is drawn, for a round basin.</param>
    public static Liquid Fill(string name, Vector3 top, Vector3 size, WaterLook? look = null, bool round = false)
    {
        var water = new GameObject(name);
        water.Transform.Position = top;
        var liquid = water.Add<Liquid>(made => made.Size = size);
        water.Add<WaterSounds>(static sounds =>
        {
            sounds.Small = [.. SoundContent.Clips("splash-small")];
            sounds.Big = [.. SoundContent.Clips("splash-big")];
            sounds.Stroke = [.. SoundContent.Clips("swim-stroke")];
        });
        if (Application.Headless) return liquid;

        look ??= WaterLook.Bath;
        var surface = new GameObject("Surface", water.Transform);
        surface.Transform.LocalScale = size with { Y = 1 };
        var renderer = surface.Add<MeshRenderer>();
        renderer.Mesh = Sheet(round);
        renderer.SharedMaterial = Paint(look);
        renderer.CastsShadows = false;
        Splashes.AddTo(liquid, look.Foam);
        return liquid;
    }

    /// <summary>Makes a thing float or sink as its material does.</summary>
    public static GameObject Floating(this GameObject thing, Clatter stuff) => thing.Floating(stuff switch
    {
        Clatter.Rubber => 4,
        Clatter.Plastic => 2.5f,
        Clatter.Cardboard or Clatter.Cloth => 1.5f,
        Clatter.Tin or Clatter.Glass => 0.6f,
        _ => 2,
    });

    /// <summary>
    /// Makes a thing float or sink. It needs its body and colliders first. A long or flat thing gets four points of buoyancy, and rights
    /// itself.
    /// </summary>
    /// <param name="lift">
    /// The buoyancy as a factor of the weight. Above 1 the thing floats, and carries its own mass times <c>lift - 1</c>; a bruiser weighs
    /// 112 kg.
    /// </param>
    public static GameObject Floating(this GameObject thing, float lift)
    {
        var (centre, size) = Measure(thing);
        var thinnest = size.Y <= Math.Min(size.X, size.Z) ? 1 : size.X <= size.Z ? 0 : 2;
        Vector3 across = Third((thinnest + 1) % 3), along = Third((thinnest + 2) % 3);
        var squat = Math.Max(Math.Max(size.X, size.Y), size.Z) < size[thinnest] * 1.5f;
        var buoyancy = thing.Get<SimpleBuoyancy>().Live() ?? thing.Add<SimpleBuoyancy>();
        buoyancy.lift = lift;
        buoyancy.height = Math.Max(size[thinnest], LeastHeight);
        buoyancy.width = MathF.Sqrt(size.X * size.Y * size.Z / size[thinnest]);
        buoyancy.points = squat ? [centre] : [centre + across + along, centre + across - along, centre - across + along, centre - across - along];
        return thing;

        Vector3 Third(int axis) => Vector3.Zero.WithElement(axis, size[axis] / 3);
    }

    /// <summary>
    /// The centre and size of the box round the solid colliders of a thing's own body, along its axes and relative to its origin.
    /// </summary>
    static (Vector3 Centre, Vector3 Size) Measure(GameObject thing)
    {
        var rotation = thing.Transform.Rotation;
        thing.Transform.Rotation = Quaternion.Identity;
        Vector3 least = new(float.MaxValue), most = new(float.MinValue);
        foreach (var collider in thing.GetAllInChildren<Collider>(inactive: true))
            if (!collider.Trigger && collider.GetInParents<Body>(inactive: true).Live()?.GameObject == thing)
                (least, most) = (Vector3.Min(least, collider.Bounds.Min), Vector3.Max(most, collider.Bounds.Max));
        thing.Transform.Rotation = rotation;
        return least.X > most.X ? (Vector3.Zero, new Vector3(LeastHeight)) : ((least + most) / 2 - thing.Transform.Position, most - least);
    }

    static Mesh Sheet(bool round) => SharedAssets.GetOrAdd(round ? "Water/Disc" : "Water/Square", () =>
    {
        var sheet = new MeshBuilder();
        var corners = round ? 64 : 4;
        var reach = round ? 0.5f : MathF.Sqrt(0.5f);
        var middle = sheet.Vertex(Vector3.Zero, Vector3.UnitY);
        for (var i = 0; i <= corners; i++)
        {
            var (sine, cosine) = MathF.SinCos(MathF.Tau * (i + 0.5f) / corners);
            var corner = sheet.Vertex(new Vector3(sine, 0, cosine) * reach, Vector3.UnitY);
            if (i > 0) sheet.Triangle(middle, corner - 1, corner);
        }
        return sheet.Build("Water");
    });

    static Material Paint(WaterLook look)
    {
        var material = Material.Make("KerfuffleZoo/Surface/Water")!;
        material.SetColour("_ShallowColor", look.Shallow);
        material.SetColour("_DeepColor", look.Deep);
        material.SetColour("_FoamColor", look.Foam);
        return material;
    }
}
