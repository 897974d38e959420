using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The scenery of the arena: its trimmings, the blocks below it, and the big animals of the zoo who came to watch.</summary>
static class ArenaScenery
{
    static readonly Vector2[] Star = Outline.Rounded(Outline.Star(5, 1, 0.52f), 0.12f, 2);

    public static Print Stars =>
        Print.Picture("Arena star", static side => side.Fill(Star, Sage.Toned(1.2f), scale: 0.55f)).Repeated(1.25f).On(Faces.Sides);

    /// <summary>The sleeping face on the tower.</summary>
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
        Backdrops.Clouds();
        new GameObject("Cloud puffs").Add<CloudPuffs>();
        Zoo();
        Ducks(stage.Group("Ducks").With<Turning>(static turning => turning.Speed = new Vector3(0, -2.2f, 0)));
        Skyline(stage.Group("Skyline").Merged());
    }

    /// <summary>Shows the kerb as a frame of painted blocks, so that one sees at a glance where the floor ends.</summary>
    static void Kerb(Stage stage) => stage.Mirror(side =>
    {
        const float height = 0.6f + Arena.KerbHeight;
        stage.Row(8, new(-7, -0.6f, side * 5.76f), new(7, -0.6f, side * 5.76f), (foot, i) => Stone(foot, new(2.02f, height, 0.5f), i));
        stage.Row(5, new(side * 7.76f, -0.6f, -4.4f), new(side * 7.76f, -0.6f, 4.4f), (foot, i) =>
            Stone(foot, new(0.5f, height, 2.22f), side < 0 ? i + 1 : i));

        Piece Stone(Vector3 foot, Vector3 size, int number) =>
            stage.Block("Kerb", foot, size, Stuff.Wood.Dyed(number % 2 == 0 ? Slate.Toned(0.85f) : Cream));
    });

    /// <summary>Lays the felt rug with a paw print on which the fight takes place.</summary>
    static void Rug(Stage stage)
    {
        var paw = Print.Picture("Paw", static sheet =>
        {
            sheet.Oval(new(0, -0.2f), new(0.36f, 0.33f), Cream.Toned(0.86f));
            foreach (var toe in (Vector2[])[new(-0.42f, 0.2f), new(-0.16f, 0.36f), new(0.16f, 0.36f), new(0.42f, 0.2f)])
                sheet.Disc(toe, 0.14f, Cream.Toned(0.86f));
        });
        stage.Cylinder("Hem", new(0, -0.02f, -1.1f), 3.1f, 0.028f, Stuff.Felt.Dyed(Slate)).Scaled(1.25f, 1, 1);
        stage.Cylinder("Rug", new(0, -0.02f, -1.1f), 2.75f, 0.036f, Stuff.Felt.Dyed(Cream).Printed(paw.On(Faces.Top))).Scaled(1.27f, 1, 1);
    }

    /// <summary>Piles up blocks from the clouds to the floor.</summary>
    static void Pillar(Stage stage, float side)
    {
        for (var i = 0; i < 3; i++)
        {
            var (paint, shape, ink) = (i, side < 0) switch
            {
                (0, true) => (Rose, Star, Cream),
                (1, true) => (Cream, Outline.Circle(0.8f), Coral),
                (_, true) => (Sage, Star, Cream),
                (0, false) => (Slate, Outline.Circle(0.8f), Cream),
                (1, false) => (Cream, Star, Coral),
                (_, false) => (Rose, Outline.Circle(0.8f), Cream),
            };
            var sign = Print.Shape(shape, ink, 2.1f).On(Faces.Sides);
            stage.Block("Pillar", new(side * 3.4f, -5.65f - i * 3, 0), new Vector3(4.4f, 3, 4.4f), Stuff.Wood.Dyed(paint).Scaled(2)
                .Printed(sign))
                .Turned(0, -side * 5.5f * (i + 0.5f), 0);
        }
    }

    /// <summary>Seats the animals in the clouds all round.</summary>
    static void Zoo() => Onlookers.Seat(
        [At(-27, 37, 0), At(33, 38, 1.6f), At(11, 46, 2.6f), At(66, 36, 1.2f), At(92, 42, 0), At(-64, 38, 1.6f), At(-94, 38, 1.2f)],
        Animal.Giraffe, Animal.Elephant, Animal.Lion, Animal.Bear, Animal.Giraffe, Animal.Hippo, Animal.Penguin);

    static Seat At(float around, float distance, float above) => new(InClouds(around, distance, above), Size: 8);

    /// <summary>A duck and her three little ones swim round the stage.</summary>
    static void Ducks(Piece ring)
    {
        foreach (var (around, scale) in ((float, float)[])[(-85, 1.8f), (-69, 0.9f), (-57, 0.9f), (-45, 0.9f)])
            Place(ring, BigToys.Duck, Stuff.China, around, 14.5f, 4 - scale / 2).Turned(0, 90, 0).Scaled(scale).With<Bobbing>();
    }

    static void Skyline(Piece far)
    {
        var wood = BigThings.Painted(Cream);
        foreach (var around in (float[])[-16, 77]) Place(far, BigToys.Castle, wood, around, 70, 0);
        foreach (var around in (float[])[4, -80]) far.Show("Rings", InClouds(around, 72, 2), BigThings.RingTower).Merged();
        foreach (var around in (float[])[47, -48])
        {
            Place(far, BigToys.Mill, wood, around, 66, 0).Scaled(1.1f).Shape("Sails", new(0, 9.6f, 2.4f), BigToys.Sails, Stuff.Paper)
                .With<Turning>(static turning => turning.Speed = new Vector3(0, 0, 20));
        }
        foreach (var (around, distance) in ((float, float)[])[(-9, 54), (60, 60), (-76, 52), (104, 56)])
        {
            Place(far, BigToys.Balloon, Stuff.Canvas.Scaled(2), around, distance, 6.2f).Scaled(0.8f)
                .With<Bobbing>(static bobbing => (bobbing.Height, bobbing.Period) = (0.8f, 11));
        }
        far.Shadowless();
    }

    /// <summary>Puts a toy into the clouds, looking at the stage.</summary>
    static Piece Place(Site site, Func<Mesh> toy, Stuff stuff, float around, float distance, float above) =>
        site.Shape("Toy", InClouds(around, distance, above), toy, stuff).Turned(0, around + 180, 0);

    /// <param name="around">Degrees from straight behind the stage.</param>
    /// <param name="above">Metres above the ground below the clouds.</param>
    static Vector3 InClouds(float around, float distance, float above) => Seats.PointAt(around, distance, CloudSea.Height(distance) + above);
}
