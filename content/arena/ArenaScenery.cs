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
        new GameObject("Cloud puffs").Add<CloudPuffs>();
        Zoo();
        Ducks();
        Skyline();
    }

    static void Light()
    {
        var sun = new GameObject("Sun").Add<Light>();
        sun.Sun = sun.CastsShadows = true;
        sun.Intensity = 2.1f;
        sun.Colour = new Colour(1, 0.92f, 0.78f);
        sun.Transform.Forward = new Vector3(0.66f, -0.66f, 0.42f);
        Surroundings.AmbientSky = new Colour(0.56f, 0.66f, 0.86f);
        Surroundings.AmbientSides = new Colour(0.52f, 0.58f, 0.72f);
        Surroundings.AmbientGround = new Colour(0.55f, 0.55f, 0.62f);

        var air = new GameObject("Air");
        air.Add<ClearAir>();
        air.Add<Volume>(static volume =>
        {
            volume.SharedProfile = new VolumeProfile { Name = "Diorama" };
            // Far things are a little soft, as in a photograph of something small.
            var blur = volume.SharedProfile.Add<DepthOfField>();
            (blur.Start, blur.End) = (48, 130);
        });
    }

    /// <summary>The animals stand in the clouds all round and follow the brawl.</summary>
    static void Zoo()
    {
        Mesh giraffe = Made.Once("Giraffe", ZooAnimals.Giraffe), elephant = Made.Once("Elephant", ZooAnimals.Elephant);
        Mesh lion = Made.Once("Lion", ZooAnimals.Lion), bear = Made.Once("Bear", ZooAnimals.Bear);
        var near = ToyAir.Painted("Zoo", 0.02f);
        var far = ToyAir.Painted("Zoo afar", 0.07f);
        Seat(giraffe, near, -27, 37, 2.7f, 0);
        Seat(elephant, near, 33, 38, 2.7f, 4.8f);
        Seat(lion, near, 13, 45, 2.7f, 4);
        Seat(bear, near, 66, 36, 2.5f, 3.4f);
        Seat(giraffe, far, 92, 42, 2.5f, 0);
        Seat(elephant, near, -64, 38, 2.5f, 4.6f);
        Seat(lion, near, -94, 38, 2.4f, 3.2f);

        void Seat(Mesh animal, Material material, float around, float distance, float scale, float above) =>
            Place(animal, material, around, distance, above, scale).Add<Onlooker>();
    }

    /// <summary>A duck and her three little ones swim round the stage.</summary>
    static void Ducks()
    {
        var duck = BigToys.Duck();
        var material = ToyAir.Painted("Ducks", 0, 0.5f);
        var ring = new GameObject("Ducks").Transform;
        ring.GameObject.Add<Turning>(static turning => turning.Speed = new Vector3(0, -2.2f, 0));
        Swim(-85, 1.8f);
        for (var i = 0; i < 3; i++) Swim(-69 + i * 12, 0.9f);

        void Swim(float around, float scale)
        {
            var place = Place(duck, material, around, 14.5f, 4 - scale / 2, scale);
            place.Transform.LocalEulerAngles += new Vector3(0, 90, 0);
            place.Transform.SetParent(ring);
            place.Add<Bobbing>();
        }
    }

    static void Skyline()
    {
        var material = ToyAir.Painted("Skyline", 0.26f);
        Place(BigToys.Castle(), material, -16, 70, 0, 1);
        Place(BigToys.Rings(), material, 4, 74, 2, 0.9f);
        Place(BigToys.Rings(), material, -80, 68, 0, 0.9f);
        Place(BigToys.Castle(), material, 77, 70, 0, 1);
        foreach (var around in (ReadOnlySpan<float>)[47, -48])
        {
            var mill = Place(BigToys.Mill(), material, around, 66, 0, 1.1f);
            var sails = Place(BigToys.Sails(), material, around, 66, 0, 1.1f).Transform;
            sails.SetParent(mill.Transform);
            sails.LocalPosition = new Vector3(0, 9.6f, 2.4f);
            sails.GameObject.Add<Turning>(static turning => turning.Speed = new Vector3(0, 0, 20));
        }
        var balloon = BigToys.Balloon();
        var cloth = ToyAir.Painted("Balloons", 0.1f);
        foreach (var (around, distance) in (ReadOnlySpan<(float, float)>)[(-9, 54), (60, 60), (-76, 52), (104, 56)])
            Place(balloon, cloth, around, distance, 6.2f, 0.8f).Add<Bobbing>(static bobbing => (bobbing.Height, bobbing.Period) = (0.8f, 11));
    }

    /// <summary>Puts a piece into the clouds, looking at the stage.</summary>
    /// <param name="around">Degrees from straight behind the stage.</param>
    /// <param name="above">How high it stands above the ground below the clouds.</param>
    static GameObject Place(Mesh mesh, Material material, float around, float distance, float above, float scale)
    {
        var (sine, cosine) = MathF.SinCos(around * Maths.ToRadians);
        var place = new GameObject(mesh.Name);
        place.Transform.Position = new Vector3(sine * distance, CloudSea.Height(distance) + above, cosine * distance);
        place.Transform.LocalEulerAngles = new Vector3(0, around + 180, 0);
        place.Transform.LocalScale = new Vector3(scale);
        place.Add<MeshRenderer>(renderer =>
        {
            (renderer.Mesh, renderer.SharedMaterial) = (mesh, material);
            renderer.CastsShadows = renderer.ReceivesShadows = false;
        });
        return place;
    }
}
