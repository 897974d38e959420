using static KZ.Content.Chute;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The scenery of the feeding kitchen: the washing-up bowl that it stands in, and the animals who wait for their dinner.</summary>
static class ChuteScenery
{
    /// <summary>The material of the doors: painted wood with a porthole.</summary>
    public static Stuff Door => Stuff.Wood.Dyed(Mint).Printed(Print.Picture("Kitchen door", static door => door
        .Disc(new(0, 0.35f), 0.46f, Silver).Disc(new(0, 0.35f), 0.36f, Navy).Arc(new(0, 0.35f), 0.24f, 100, 160, 0.06f, Frost)
        .Box(new(0, -0.75f), new(1.7f, 0.35f), Silver, 0.06f)).On(Faces.Front | Faces.Back));

    public static void Build(Stage stage)
    {
        Backdrops.Kitchen(Bottom, clear: 24);
        Bowl(stage);
        Trimmings(stage);
        Diners(stage);
    }

    /// <summary>A burst of soap bubbles, which switches itself off at its end.</summary>
    public static GameObject Bubbles(Stage stage)
    {
        var burst = stage.Group("Bubbles");
        var bubbles = burst.Add<ParticleSystem>(static system =>
        {
            system.Loop = false;
            system.Duration = 0.3f;
            system.Rate = 60;
            system.Lifetime = (1, 2.2f);
            system.Shape = EmissionShape.Cone(45, 0.5f);
            system.Speed = (0.8f, 2.2f);
            system.Size = (0.2f, 0.55f);
            system.SharedMaterial = ParticleMaterials.Ring;
        });
        burst.Animated((_, _) => burst.Object.SetActive(bubbles.Playing)).Object.SetActive(false);
        return burst.Object;
    }

    static void Bowl(Stage stage)
    {
        var enamel = Stuff.China.Dyed(Sky).Scaled(3);
        stage.Lathe("Washing-up bowl", new(1, Bottom, 1), enamel, new(14, 0), new(15.6f, 3.6f), new(16.3f, 3.7f), new(16.3f, 4.1f),
            new(15.2f, 4.1f), new(13.6f, 0.3f), new(0, 0.3f)).Scaled(1.27f, 1, 1).Shadowless();

        var dice = new Dice(24);
        var foam = new StuffSet();
        for (var heap = 0; heap < 22; heap++)
        {
            var at = Seats.PointAt(heap * 360f / 22 + dice.Range(-6f, 6f), dice.Range(11.5f, 13.5f), WaterLine) * new Vector3(1.27f, 1, 1);
            for (var i = 0; i < 6; i++)
                foam.Ball(Stuff.Cotton, at + new Vector3(1, 0, 1) + dice.InSphere() * new Vector3(1.3f, 0.3f, 1.3f), dice.Range(0.35f, 0.85f), 10);
        }
        foam.Show("Foam", castsShadows: false);
        stage.Show("Mug", new(-12, WaterLine - 1.4f, 5), static () => BigThings.Mug(Butter)).Turned(18, 30, 22).Scaled(0.7f).With<Bobbing>();
        stage.Show("Plate", new(12.5f, WaterLine - 0.1f, 5.5f), static () => BigThings.Plate(2)).Scaled(0.5f).With<Bobbing>();
        var sponge = stage.Group("Sponge", new(-11.5f, WaterLine, -1.5f), new(0, 25, 4)).With<Bobbing>();
        sponge.Block("Sponge", 1.6f, (-0.3f, 0.5f), 1, Stuff.Sand.Dyed(Butter));
        sponge.Block("Scourer", 1.6f, (0.5f, 0.8f), 1, Stuff.Felt.Dyed(Pine));
    }

    static void Trimmings(Stage stage)
    {
        var glaze = Stuff.China.Dyed(Pink);
        foreach (var x in (Interval[])[(-6.05f, -5.35f), (-3.65f, 8.5f)]) stage.Block("Coping", x, (WallTop - 0.18f, WallTop + 0.02f), (-3.75f, -3.25f), glaze);
        stage.Block("Frieze", (1.5f, 8.6f), (2.5f, 2.8f), (-3.3f, -3.28f), Stuff.China.Dyed(White).Printed(Print.Checks(Rose, 0.15f)));
        stage.Mirror(side => stage.Tube("Pipe", 0.13f, Stuff.Steel,
            new(side * 0.7f, 4.9f, -2.8f), new(side * 1.5f, 4.95f, -2.9f), new(side * 2, 4.7f, -3.4f), new(side * 2.05f, 4.3f, -3.5f)));

        // The board shows the menu: fish, carrot and apple.
        var menu = Print.Picture("Feeding menu", static board => board
            .Oval(new(-0.6f, 0), new(0.2f, 0.26f), Frost).Fill([new(-0.45f, 0), new(-0.28f, -0.28f), new(-0.28f, 0.28f)], Frost)
            .Fill([new(-0.06f, 0.3f), new(0.04f, -0.55f), new(0.14f, 0.3f)], Apricot).Line([new(0.04f, 0.3f), new(0.04f, 0.55f)], 0.09f, Sage)
            .Oval(new(0.58f, -0.05f), new(0.19f, 0.38f), Coral).Line([new(0.58f, 0.3f), new(0.62f, 0.5f)], 0.05f, Sage));
        stage.Block("Frame", (4.6f, 7.2f), (3, 4.1f), (-3.3f, -3.26f), Stuff.Wood);
        stage.Block("Slate", (4.7f, 7.1f), (3.1f, 4), (-3.3f, -3.24f), Stuff.Felt.Dyed(Pine.Toned(0.7f)).Printed(menu.Stretched()));
    }

    static void Diners(Stage stage)
    {
        Vector3[] stools = [new(-9.5f, 0.2f, -5.5f), new(-0.8f, 1.4f, -8.2f), new(4, 1.4f, -7.6f), new(8.6f, 1.6f, -7.8f), new(14.5f, -0.6f, -2),
            new(-14.5f, -0.8f, 1.5f)];
        foreach (var (i, at) in stools.Index())
        {
            stage.Cylinder("Tin", at with { Y = Bottom }, 2, at.Y - Bottom, Stuff.Tin.Dyed(InTurn(i)).Scaled(2)
                .Printed(Print.Stripes(Cream, 0.7f, slant: 90).On(Faces.Sides))).Shadowless();
        }
        var diners = Onlookers.Seat(stools.Select(static at => new Seat(at, 5.4f, new(0, 0, 6))),
            Animal.Hippo, Animal.Lion, Animal.Elephant, Animal.Seal, Animal.Giraffe, Animal.Beaver);
        foreach (var (i, diner) in diners.Members.Index())
        {
            new StuffSet().Egg(Stuff.Canvas.Dyed(White).Printed(Print.Gingham(i % 2 == 0 ? Coral : Slate, 0.12f)), new(0, 1.2f, 0.78f),
                new(0.62f, 0.55f, 0.2f), new(-14, 0, 0)).Show("Bib", diner.Seat.GetChild(0), castsShadows: false);
        }
    }
}
