namespace KZ.Content;

/// <summary>The world round the arena: a stage of building blocks above the clouds, and the big ones of the zoo who came to watch.</summary>
static class ArenaScenery
{
    public static void Build()
    {
        Light();
        ArenaStage.Build();
        PaintedSky.Build();
        CloudSea.Build();
        Zoo();
    }

    static void Light()
    {
        var sun = new GameObject("Sun").Add<Light>();
        sun.Sun = sun.CastsShadows = true;
        sun.Intensity = 2.1f;
        sun.Colour = new Colour(1, 0.92f, 0.78f);
        sun.Transform.Forward = new Vector3(0.62f, -0.72f, 0.42f);
        Surroundings.AmbientSky = new Colour(0.56f, 0.66f, 0.86f);
        Surroundings.AmbientSides = new Colour(0.52f, 0.58f, 0.72f);
        Surroundings.AmbientGround = new Colour(0.55f, 0.55f, 0.62f);
        ToyAir.Clear();
    }

    /// <summary>The animals stand in the clouds all round and follow the brawl.</summary>
    static void Zoo()
    {
        Mesh giraffe = ZooAnimals.Giraffe(), elephant = ZooAnimals.Elephant(), lion = ZooAnimals.Lion(), bear = ZooAnimals.Bear();
        var near = ToyAir.Painted("Zoo", 0.1f);
        var far = ToyAir.Painted("Zoo afar", 0.22f);
        Seat(giraffe, near, -27, 37, 2.7f, 0);
        Seat(elephant, near, 31, 38, 2.9f, 1.5f);
        Seat(lion, far, 6, 52, 2.9f, 1);
        Seat(bear, near, 66, 36, 2.5f, 1.5f);
        Seat(giraffe, far, 92, 44, 2.4f, 0);
        Seat(elephant, near, -64, 38, 2.5f, 1.5f);
        Seat(lion, near, -94, 38, 2.4f, 1.5f);
        Seat(bear, far, -13, 54, 2.7f, 1);
    }

    /// <param name="around">Degrees from straight behind the stage.</param>
    static void Seat(Mesh animal, Material material, float around, float distance, float scale, float above)
    {
        var (sine, cosine) = MathF.SinCos(around * Maths.ToRadians);
        var seat = new GameObject(animal.Name);
        seat.Transform.Position = new Vector3(sine * distance, CloudSea.Height(distance) + above, cosine * distance);
        seat.Transform.LookAt(new Vector3(0, seat.Transform.Position.Y, 0));
        seat.Transform.LocalScale = new Vector3(scale);
        seat.Add<MeshRenderer>(renderer =>
        {
            (renderer.Mesh, renderer.SharedMaterial) = (animal, material);
            renderer.CastsShadows = renderer.ReceivesShadows = false;
        });
    }
}
