using static KZ.Content.ZooAnimals;

namespace KZ.Content;

/// <summary>The zoo's soft toys, whole and close up. They look along z and sit on the origin.</summary>
static class Plush
{
    /// <summary>Where the giraffe's head sits on its neck.</summary>
    public static Vector3 GiraffeNape => new(0.1f, 3.75f, 1.55f);

    /// <summary>Shows a toy in flock, turned so many degrees from facing the viewer.</summary>
    public static GameObject Place(Mesh toy, Material flock, Vector3 at, float turn, float scale = 1, float lean = 0)
    {
        var place = new GameObject(toy.Name);
        (place.Transform.Position, place.Transform.LocalEulerAngles, place.Transform.LocalScale) =
            (at, new(0, 180 + turn, lean), new(scale));
        place.Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.SharedMaterial, renderer.ShadesGround) = (toy, flock, true));
        return place;
    }

    /// <summary>Sits one of the <see cref="ZooAnimals"/> down, with its paws before it.</summary>
    public static Mesh Sitting(Mesh animal, Colour fur)
    {
        var toy = new ToySet().Add(animal, new(0, 1.35f, 0)).Egg(new(0, 0.85f, 0.1f), new(0.68f, 0.72f, 0.55f), Milk, sides: 28);
        for (var side = -1; side <= 1; side += 2)
        {
            toy.Egg(new(side * 0.8f, 0.38f, 0.6f), new(0.42f, 0.4f, 0.75f), fur, new(0, side * 22, 0), 20);
            toy.Egg(new(side * 1.04f, 0.42f, 1.2f), new(0.26f, 0.28f, 0.12f), Milk, new(0, side * 22, 0), 16);
            toy.Egg(new(side * 0.8f, 1.25f, 0.3f), new(0.28f, 0.58f, 0.3f), fur, new(-35, 0, side * 8), 16);
        }
        return toy.Join(animal.Name);
    }

    /// <summary>A giraffe in a booth: hooves on the counter, and a neck that has to go out of the window and round the roof.</summary>
    public static Mesh GiraffeBody()
    {
        var neck = MeshKit.Smooth([new(0, 1, 0), new(0, 1.55f, 0.55f), new(0.02f, 1.95f, 1.3f), new(0.08f, 2.7f, 1.62f), GiraffeNape], 5);
        var giraffe = new ToySet().Add(MeshKit.Tube(neck, 0.29f, 16), default, Honey).Egg(new(0, 0.95f, 0), new(0.62f, 0.8f, 0.55f), Honey);
        for (var side = -1; side <= 1; side += 2)
        {
            giraffe.Add(MeshKit.Tube([new(side * 0.4f, 1.3f, 0.2f), new(side * 0.42f - 0.1f, 1.27f, 0.85f)], 0.15f, 10), default, Honey);
            giraffe.Egg(new(side * 0.42f - 0.1f, 1.27f, 0.95f), new(0.18f, 0.17f, 0.16f), Brown, sides: 12);
        }
        for (var i = 6; i < neck.Length - 1; i += i < 12 ? 2 : 1)
        {
            var along = Vector3.Normalize(neck[i + 1] - neck[i]);
            for (var patch = 0; patch < 2; patch++)
            {
                var outwards = Vector3.Transform(Vector3.UnitX, Maths.AxisAngle(along, i * 97 + patch * 170));
                // A ball that barely breaks through the cloth makes a round patch.
                giraffe.Egg(neck[i] + outwards * 0.13f, new(0.19f), Brown, sides: 16);
            }
        }
        return giraffe.Join("Giraffe");
    }

    /// <summary>The giraffe's head under its attendant's cap; it turns on the origin.</summary>
    public static Mesh GiraffeHead()
    {
        var head = new ToySet()
            .Egg(new(0, 0.2f, 0.05f), new(0.52f, 0.48f, 0.5f), Honey, sides: 24)
            .Egg(new(0, -0.04f, 0.5f), new(0.46f, 0.33f, 0.42f), Milk, sides: 24)
            .Add(MeshKit.Cone(0.2f, 0.25f, 0.2f, 0.04f, 16), new(0, 0.73f, 0.14f), Paints.Slate, new(14, 0, 6))
            .Egg(new(0, 0.62f, 0.36f), new(0.21f, 0.03f, 0.17f), Paints.Ink, new(20, 0, 6), 12);
        Vector3[] smile = [new(-0.27f, -0.06f, 0.84f), new(-0.16f, -0.15f, 0.87f), new(0, -0.18f, 0.88f), new(0.16f, -0.15f, 0.87f),
            new(0.27f, -0.06f, 0.84f)];
        head.Add(MeshKit.Tube(MeshKit.Smooth(smile, 2), 0.02f, 6), default, Bead);
        for (var side = -1; side <= 1; side += 2)
        {
            head.Add(MeshKit.Capsule(0.06f, 0.5f, 8), new(side * 0.29f, 0.75f, -0.08f), Honey, new(0, 0, -side * 16));
            head.Egg(new(side * 0.36f, 1, -0.08f), new(0.12f), Brown, sides: 12);
            head.Egg(new(side * 0.7f, 0.42f, -0.05f), new(0.3f, 0.16f, 0.09f), Honey, new(0, 0, side * 16), 12);
            head.Egg(new(side * 0.72f, 0.43f, 0.01f), new(0.2f, 0.09f, 0.05f), Rosy, new(0, 0, side * 16), 10);
            head.Egg(new(side * 0.15f, 0.11f, 0.83f), new(0.04f, 0.05f, 0.03f), Brown, sides: 8);
            head.Egg(new(side * 0.24f, 0.36f, 0.44f), new(0.075f, 0.095f, 0.06f), Bead, sides: 12);
            head.Egg(new(side * 0.24f + 0.02f, 0.4f, 0.49f), new(0.026f), Colour.White, sides: 6);
        }
        return head.Join("Giraffe's head");
    }

    /// <summary>As much of a sleeping hippo as stands out of the water.</summary>
    public static Mesh Hippo()
    {
        var skin = Paints.Lilac;
        var hippo = new ToySet()
            .Egg(new(0, 0, -1.1f), new(1.05f, 0.8f, 1.3f), skin, sides: 20)
            .Egg(new(0, 0.38f, 0), new(0.68f, 0.62f, 0.62f), skin, sides: 20)
            .Egg(new(0, 0.12f, 0.7f), new(0.74f, 0.42f, 0.56f), skin.Shade(1.14f), sides: 20);
        Eyes(hippo, 0.28f, 0.68f, 0.46f, 0.09f, shut: true);
        for (var side = -1; side <= 1; side += 2)
        {
            hippo.Egg(new(side * 0.47f, 0.94f, -0.1f), new(0.16f, 0.19f, 0.1f), skin, sides: 10);
            hippo.Egg(new(side * 0.47f, 0.95f, -0.04f), new(0.09f, 0.11f, 0.06f), Rosy, sides: 8);
            hippo.Egg(new(side * 0.27f, 0.43f, 0.97f), new(0.08f, 0.05f, 0.08f), skin.Shade(0.6f), sides: 8);
        }
        return hippo.Join("Hippo");
    }
}
