using KZ.Example;
using static KZ.Content.Paints;
using static KZ.Content.Pitch;

namespace KZ.Content;

/// <summary>The kitchen round the pitch: breakfast is laid, the sun shines in, and the plush animals have found seats.</summary>
static class PitchScenery
{
    const float Wall = 20, Sill = 1.2f;

    public static void Build()
    {
        Light();
        PitchField.Build();
        Table();
        Kitchen();
        BeadFrame.Build(new Vector3(0, TableTop, 8.6f));
        new GameObject("Player rings").Add<PlayerRings>();
        new GameObject("Goal party").Add<GoalParty>(static party => (party.Lamps, party.Fans) = ([Lamp(0), Lamp(1)], Fans()));
    }

    static void Light()
    {
        var sun = new GameObject("Sun").Add<Light>();
        (sun.Sun, sun.CastsShadows, sun.Intensity, sun.Colour) = (true, true, 1.9f, new Colour(1, 0.9f, 0.72f));
        sun.Transform.Forward = new Vector3(0.72f, -0.62f, 0.2f);
        Surroundings.AmbientSky = new Colour(0.66f, 0.7f, 0.8f);
        Surroundings.AmbientSides = new Colour(0.66f, 0.64f, 0.66f);
        Surroundings.AmbientGround = new Colour(0.62f, 0.56f, 0.46f);

        var air = new GameObject("Kitchen air");
        air.Add<ClearAir>();
        air.Add<Volume>(static volume =>
        {
            volume.SharedProfile = new VolumeProfile { Name = "Kitchen" };
            var blur = volume.SharedProfile.Add<DepthOfField>();
            (blur.Start, blur.End) = (44, 90);
        });
    }

    static void Table()
    {
        var cloth = Material.Lit(Colour.White, "Table cloth");
        cloth.SetTexture("_BaseMap", Made.Once("Gingham", Cloths.Gingham));
        cloth.SetTextureScale("_BaseMap", new Vector2(TableSize.X, TableSize.Z) / 2.4f);
        cloth.SetFloat("_Smoothness", 0);
        var top = new GameObject("Table cloth").Add<MeshRenderer>();
        (top.Mesh, top.SharedMaterial, top.CastsShadows) = (MeshKit.Box(TableSize, 0.4f), cloth, false);
        top.Transform.Position = TableCentre;

        var laid = new ToySet();
        Lay(Breakfast.Mug(Rose), -7.2f, 10, 200);
        Lay(Breakfast.Mug(Lilac), 7.2f, 10, -15);
        Lay(Breakfast.Mug(Teal), -16.4f, 2.5f, 170);
        Lay(Breakfast.FruitBowl(), 14, 12.2f, 10);
        Lay(Breakfast.Teapot(), -14.5f, 12.5f, 170);
        Lay(Breakfast.Milk(), -8.5f, 16, 20);
        Lay(Breakfast.JamJar(), 7, 15.5f, 10);
        Lay(Breakfast.JamJar(), -21, 7.5f, -30);
        Lay(Breakfast.Plate(), 18.2f, 1.5f, 10);
        Lay(Breakfast.Plate(), -18, -6.5f, 150);
        Lay(Breakfast.EggCup(), 15.3f, 6.6f, 0);
        Lay(Breakfast.EggCup(), -15, 7, 0);
        Lay(Breakfast.Spoon(), 15.5f, -5.5f, 25);
        Lay(Breakfast.Spoon(), -4, -10.6f, 80);
        Lay(Breakfast.Mug(Butter), 22, 9, 0);
        var dice = new Dice(4);
        for (var i = 0; i < 26; i++)
        {
            // Somebody has spilt the cereal.
            var place = (i % 2 == 0 ? new Vector2(8, -11) : new Vector2(16.5f, -8)) + dice.InCircle() * new Vector2(4, 1.9f);
            laid.Add(MeshKit.Ring(0.2f, 0.11f, 10), new(place.X, TableTop + 0.1f, place.Y), i % 3 == 0 ? Brick : Walnut.Shade(1.35f));
        }
        laid.Show("Breakfast", ToyAir.Painted("Breakfast", 0.02f, 0.5f));

        void Lay(Mesh thing, float x, float z, float turn) => laid.Add(thing, new(x, TableTop, z), angles: new(0, turn, 0));
    }

    /// <summary>The table stands against a tiled wall, below the window.</summary>
    static void Kitchen()
    {
        const float half = 11, height = 16;
        var room = new ToySet();
        var (tile, mint) = (MeshKit.Box(new Vector3(2.5f, 2.5f, 0.4f), 0.1f), new Colour(0.64f, 0.76f, 0.72f));
        room.Box(new(0, 6, Wall + 0.75f), new(150, 60, 1), Cream, 0).Box(new(0, -19, 0), new(150, 1, 120), Walnut, 0);
        room.Box(new(-57, 6, -20), new(1, 60, 82), mint, 0).Box(new(57, 6, -20), new(1, 60, 82), mint, 0);
        for (var column = -22; column < 22; column++)
        {
            var x = (column + 0.5f) * 2.6f;
            for (var row = -3; row < (MathF.Abs(x) > half ? 7 : 1); row++)
                room.Add(tile, new(x, row * 2.6f, Wall + 0.3f), mint.Shade((column + row) % 2 == 0 ? 1 : 1.08f));
        }

        var paint = new Colour(0.9f, 0.88f, 0.84f);
        room.Box(new(0, Sill, Wall - 0.6f), new(2 * half + 3, 0.6f, 2.6f), paint, 0.2f);
        for (var bar = -1; bar <= 1; bar++)
            room.Box(new(bar * half, Sill + height / 2, Wall), new(bar == 0 ? 0.7f : 1.2f, height, 0.8f), paint, 0.15f);
        for (var bar = 0; bar <= 2; bar++) room.Box(new(0, Sill + 0.5f + bar * height / 2, Wall), new(2 * half, 0.7f, 0.7f), paint, 0.15f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            for (var fold = 0; fold < 5; fold++)
                room.Add(MeshKit.Capsule(0.6f, height, 10), new(side * (half + 2 - fold * 0.85f), Sill + 1 + height / 2, Wall - 0.9f),
                    Rose.Shade(fold % 2 == 0 ? 1.05f : 1.15f));
        room.Add(Breakfast.Plant(), new(-5, Sill + 0.3f, Wall - 1), scale: 0.7f)
            .Add(Breakfast.Plant(), new(22, TableTop, 16.5f), scale: 1.3f);
        room.Show("Kitchen", ToyAir.Painted("Kitchen", 0.08f), fill: static renderer => renderer.CastsShadows = false);
        Garden(half, height);
    }

    /// <summary>What is seen through the panes: too bright to have much colour.</summary>
    static void Garden(float half, float height)
    {
        var garden = new ToySet()
            .Add(MeshKit.Box(new Vector3(2 * half, height, 0.02f), 0), new(0, Sill + height / 2, Wall + 0.2f), new(0.8f, 0.92f, 1.05f));
        var dice = new Dice(6);
        for (var i = 0; i < 12; i++)
        {
            var leaves = Colour.Lerp(new(0.6f, 0.8f, 0.55f), new(0.82f, 0.93f, 0.62f), dice.Unit());
            garden.Add(MeshKit.Extrude(Outline.Circle(dice.Range(1.1f, 1.9f)), 0.005f, 0),
                new(-9.2f + i * 1.67f, Sill + dice.Range(0.7f, 1.5f), Wall + 0.17f - i * 0.005f), leaves);
        }
        garden.Egg(new(-6.5f, Sill + 5.2f, Wall + 0.17f), new(1.5f, 1.5f, 0.01f), new(1.6f, 1.45f, 0.9f), sides: 24);
        garden.Show("Garden", Material.Make("Toybox/Unlit")!, fill: static renderer => renderer.CastsShadows = false);
    }

    /// <summary>The mugs and the fruit bowl are the stands.</summary>
    static List<Transform> Fans()
    {
        var plush = Material.Make(ToyFigure.Flock)!;
        return
        [
            Seat(Made.Once("Lion", ZooAnimals.Lion), new(-7.2f, 2.2f, 10), 1.05f),
            Seat(Made.Once("Bear", ZooAnimals.Bear), new(7.2f, 2.2f, 10), 0.95f),
            Seat(Made.Once("Giraffe", ZooAnimals.Giraffe), new(-16.4f, 1.2f, 2.5f), 1.2f),
            Seat(Made.Once("Elephant", ZooAnimals.Elephant), new(14, 2.3f, 12.4f), 1.25f),
        ];

        Transform Seat(Mesh animal, Vector3 place, float scale)
        {
            var fan = new GameObject(animal.Name);
            fan.Transform.SetPose(place, Maths.LookRotation(new Vector3(0, place.Y, -12) - place, Vector3.UnitY));
            fan.Transform.LocalScale = new Vector3(scale);
            fan.Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.SharedMaterial) = (animal, plush));
            return fan.Add<Onlooker>().Transform;
        }
    }

    /// <summary>A bulb on each post of a goal.</summary>
    static ExampleGoalBehaviour Lamp(int crew)
    {
        var mouth = Mouth(crew);
        var lamp = new GameObject("Goal lamps").Add<ExampleGoalBehaviour>();
        foreach (var post in (ReadOnlySpan<Vector3>)[mouth.From, mouth.To])
        {
            var bulb = new GameObject("Bulb", lamp.Transform);
            bulb.Transform.Position = post * 1.014f + new Vector3(0, GoalHeight + 0.6f, post.Z * 0.055f);
            bulb.Add<MeshRenderer>(static glass =>
                (glass.Mesh, glass.SharedMaterial) = (MeshKit.Sphere(0.32f, 16), Material.Lit(Butter, "Bulb")));
            lamp.targetLights.Add(bulb.Add<Light>(static light =>
                (light.Kind, light.Colour, light.Range, light.Intensity, light.Enabled) =
                    (LightKind.Point, new Colour(1, 0.85f, 0.5f), 9, 8, false)));
            bulb.Add<Bulb>();
        }
        return lamp;
    }
}
