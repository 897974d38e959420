using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>What is only seen of the arena: its trimmings, the blocks below it, and the big ones of the zoo who came to watch.</summary>
static class ArenaScenery
{
    static readonly Vector2[] Star = Outline.Rounded(Outline.Star(5, 1, 0.52f), 0.12f, 2);

    public static Print Stars => Print.Picture("Arena star", static side => side.Fill(Star, Sage.Toned(1.2f), scale: 0.55f)).Repeated(1.25f).On(Faces.Sides);

    /// <summary>The tower sleeps through it all.</summary>
    public static Print Sleeper => Print.Picture("Sleeper", static face =>
    {
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            face.Arc(new(side * 0.48f, 0.1f), 0.2f, 190, 350, 0.055f, Navy).Oval(new(side * 0.8f, -0.2f), new(0.15f, 0.1f), Pink);
        face.Arc(new(0, -0.16f), 0.12f, 200, 340, 0.055f, Navy);
    }, size: 3).On(Faces.Front);

    public static void Build(Stage stage)
    {
        Kerb(stage);
        Rug(stage);
        stage.Mirror(side => Pillar(stage, side));
        CloudSea.Build();
        new GameObject("Cloud puffs").Add<CloudPuffs>();
        Zoo();
        Ducks();
        Skyline();
    }

    /// <summary>A frame of painted blocks, so that one sees at a glance where the floor ends.</summary>
    static void Kerb(Stage stage) => stage.Mirror(side =>
    {
        stage.Row(8, new(-7, -0.6f, side * 5.76f), new(7, -0.6f, side * 5.76f), (foot, i) => Stone(foot, new(2.02f, 0.612f, 0.5f), i));
        stage.Row(5, new(side * 7.76f, -0.6f, -4.4f), new(side * 7.76f, -0.6f, 4.4f), (foot, i) => Stone(foot, new(0.5f, 0.612f, 2.22f), side < 0 ? i + 1 : i));

        Piece Stone(Vector3 foot, Vector3 size, int number) => stage.Block("Kerb", foot, size, Stuff.Wood.Dyed(number % 2 == 0 ? Slate.Toned(0.85f) : Cream));
    });

    /// <summary>A felt rug with a paw print: the place to fight on.</summary>
    static void Rug(Stage stage)
    {
        var paw = Print.Picture("Paw", static sheet =>
        {
            sheet.Oval(new(0, -0.2f), new(0.36f, 0.33f), Cream.Toned(0.86f));
            foreach (var toe in Outline.Circle(0.6f, 12)[1..5]) sheet.Disc(Vector2.Transform(toe, Matrix3x2.CreateRotation(0.26f)) - new Vector2(0, 0.24f), 0.14f, Cream.Toned(0.86f));
        });
        stage.Cylinder("Hem", new(0, -0.02f, -1.1f), 3.1f, 0.028f, Stuff.Felt.Dyed(Slate)).Transform.LocalScale = new Vector3(1.25f, 1, 1);
        stage.Cylinder("Rug", new(0, -0.02f, -1.1f), 2.75f, 0.036f, Stuff.Felt.Dyed(Cream).Printed(paw.On(Faces.Top))).Transform.LocalScale = new Vector3(1.27f, 1, 1);
    }

    /// <summary>Blocks upon blocks, down into the clouds.</summary>
    static void Pillar(Stage stage, float side)
    {
        for (var i = 0; i < 3; i++)
        {
            var paint = i == 1 ? Cream : i == 0 == side < 0 ? Rose : side < 0 ? Sage : Slate;
            var sign = Print.Shape(i == 1 == side < 0 ? Outline.Circle(0.8f) : Star, i == 1 ? Coral : Cream, 2.1f).On(Faces.Sides);
            stage.Block("Pillar", new(side * 3.4f, -5.65f - i * 3, 0), new Vector3(4.4f, 3, 4.4f), Stuff.Wood.Dyed(paint).Scaled(2).Printed(sign))
                .Turned(0, -side * 5.5f * (i + 0.5f), 0);
        }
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
