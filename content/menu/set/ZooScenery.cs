using static KZ.Content.Paints;

namespace KZ.Content;

/// <summary>All that is only seen of the menu: a toy zoo on a nursery rug, in the morning sun.</summary>
static class ZooScenery
{
    public static void Build()
    {
        Light();
        Nursery.Build();
        Rug.Build();

        ToySet wood = new(), wool = new();
        ZooGate.Add(wood);
        Grandstand.Add(wood);
        Pond.Add(wood);
        Grounds(wood, wool);
        Flowers(wood);
        var flock = Material.Make(ToyFigure.Flock)!;
        wood.Show("Zoo", ToyAir.Painted("Zoo"), fill: static cell => cell.ShadesGround = true);
        wool.Show("Greenery", flock, fill: static cell => cell.ShadesGround = true);

        var title = WordMark.Build();
        title.Root.Position = new Vector3(0, ZooGate.Lintel, -0.15f);
        LivelyTitle.Give(title);
        Animals(flock);
        Pond.BuildSleepers(flock);
        Rascals.Build(ToyAir.Painted("Balloons", smoothness: 0.7f));
        Greeter.Build(new Vector3(-2.15f, 0, -3.8f), new Colour(0.93f, 0.24f, 0.2f), firstWave: 0.5f);
        Greeter.Build(new Vector3(1.55f, 0, -3.9f), new Colour(0.16f, 0.5f, 0.95f), firstWave: 1.6f);
    }

    static void Light()
    {
        var sun = new GameObject("Sun").Add<Light>();
        sun.Sun = sun.CastsShadows = true;
        (sun.Intensity, sun.Colour) = (2.3f, new Colour(1, 0.93f, 0.8f));
        sun.Transform.Forward = new Vector3(0.52f, -0.7f, 0.55f);
        Surroundings.AmbientSky = new Colour(0.66f, 0.72f, 0.92f);
        Surroundings.AmbientSides = new Colour(0.68f, 0.68f, 0.8f);
        Surroundings.AmbientGround = new Colour(0.7f, 0.68f, 0.6f);

        var air = new GameObject("Air");
        air.Add<ClearAir>();
        air.Add<Volume>(static volume =>
        {
            volume.SharedProfile = new VolumeProfile { Name = "Nursery" };
            // The room is soft, as behind anything small that is photographed from close by.
            var blur = volume.SharedProfile.Add<DepthOfField>();
            (blur.Start, blur.End) = (27, 54);
            volume.SharedProfile.Add<Vignette>().Intensity = 0.08f;
        });
    }

    static void Grounds(ToySet wood, ToySet wool)
    {
        Garden.Fence(wood, new(-13.5f, 0, 2), new(-4.5f, 0, 0.2f));
        Garden.Fence(wood, new(-34, 0, 8), new(-13.9f, 0, 7));
        Garden.Fence(wood, new(4.5f, 0, 0.2f), new(14, 0, 3.2f));
        Garden.Fence(wood, new(14.4f, 0, 3.3f), new(33, 0, 4));
        foreach (var (x, z, height, bend) in (ReadOnlySpan<(float, float, float, float)>)
            [(-9.6f, 3.4f, 5.4f, 1), (13.4f, 4.6f, 5.4f, -0.7f), (28.6f, 5.5f, 6, -1), (-26, 5.5f, 5.6f, 1)])
            Garden.Palm(wood, x, z, height, bend);
        ReadOnlySpan<(float X, float Z, float Height)> trees =
            [(-6.6f, 7, 4.2f), (-2.6f, 11, 4), (4.4f, 10, 4.4f), (12.5f, 9, 5.2f), (33, 10, 5.6f), (29, 8, 5), (-12.6f, 9.5f, 5),
                (-23, 11, 4.6f), (-33, 6, 4.6f)];
        for (var i = 0; i < trees.Length; i++) Garden.Tree(wool, trees[i].X, trees[i].Z, trees[i].Height, i % 2 == 0 ? Leaf : Sage);
        ReadOnlySpan<(float X, float Z, float Size)> bushes =
        [
            (-5.3f, -1.5f, 1), (-8.6f, -0.2f, 0.9f), (-12, 0.4f, 1.2f), (8.2f, -0.4f, 1), (11.6f, 0.9f, 1.2f), (14.4f, 1.4f, 0.9f),
            (24, 1.4f, 1.3f),
            (-2.2f, 7.5f, 1.3f), (3.4f, 8, 1.2f), (7.6f, 7, 1.7f), (-11, 8, 1.8f), (-24.5f, 4, 1.4f), (-27, 0.6f, 1), (-14.2f, 3.4f, 1.1f),
            (27.5f, 0, 1),
            (-33, 1.5f, 1.3f), (-35.5f, 6, 1.7f),
        ];
        for (var i = 0; i < bushes.Length; i++) Garden.Bush(wool, bushes[i].X, bushes[i].Z, bushes[i].Size, i % 3 == 2 ? Sage : Leaf);
        ZooGate.PictureBlock(wood, new(3.3f, 0, -2.7f), 0.56f, 40, 1);
        wood.Add(ToyProps.Ball(0.36f), new(-4.2f, 0.38f, -3.2f), angles: new(30, 0, 40));
    }

    /// <summary>Beds of a few flowers and tufts each, off the paths.</summary>
    static void Flowers(ToySet set)
    {
        var dice = new Dice(4);
        Mesh[] plants = [Garden.Flower(Cream), Garden.Tuft(), Garden.Flower(Rose), Garden.Tuft(), Garden.Flower(Lilac)];
        ReadOnlySpan<Vector2> beds =
        [
            new(-7, -0.9f), new(-10.2f, -0.6f), new(-4.6f, -5.5f), new(-9.8f, -5.2f), new(7.9f, -2), new(10.4f, -1.4f), new(13.6f, -1.2f),
            new(24, -1.6f),
            new(-2.9f, 3.6f), new(3.6f, 3.4f), new(-14, -1.5f), new(-26, -2.6f), new(-15.6f, -2.6f),
            new(3.2f, -7.5f), new(-0.9f, -8.1f), new(-6.2f, -7.8f), new(-30, -1.6f), new(-31, 3),
        ];
        foreach (var bed in beds)
        {
            foreach (var plant in plants)
            {
                var at = new Vector3(bed.X + dice.Range(-0.9f, 0.9f), 0, bed.Y + dice.Range(-0.4f, 0.4f));
                set.Add(plant, at, angles: new(0, dice.Range(-25f, 25f), dice.Range(-10f, 10f)), scale: dice.Range(0.85f, 1.25f));
            }
        }
    }

    static void Animals(Material flock)
    {
        var giraffe = Plush.Place(Plush.GiraffeBody(), flock, ZooGate.Booth, ZooGate.BoothAngles.Y);
        var head = Plush.Place(Plush.GiraffeHead(), flock, default, 0);
        head.Transform.SetParent(giraffe.Transform);
        (head.Transform.LocalPosition, head.Transform.LocalEulerAngles) = (Plush.GiraffeNape, new(6, 14, -10));
        head.Add<Bobbing>(static bobbing => (bobbing.Height, bobbing.Lean, bobbing.Period) = (0.015f, 5, 7));

        Plush.Place(Plush.Sitting(ZooAnimals.Lion(), ZooAnimals.Honey), flock, new(10.9f, 0, 4), 24, 0.9f, 6);
        Plush.Place(Plush.Sitting(ZooAnimals.Elephant(), ZooAnimals.Grey), flock, new(26.4f, 0, 6.4f), 20, 1.05f, -6);
    }
}
