using static KZ.Content.Aquarium;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The scenery of the aquarium: frame, gravel and weed, the painted reef, lid and pump, and the dark room round it.</summary>
static class TankScenery
{
    /// <summary>The height of the back wall, on which the lid is hinged.</summary>
    public const float Lid = 9;

    const float Table = Bed - 0.9f;

    public static Stuff Frame => Stuff.Plastic.Dyed(Navy);

    public static void Build(Stage stage)
    {
        Backdrops.Nursery(Table, clear: 27);
        stage.Block("Plinth", Side + 0.7f, (Table, Bed), (Front - 0.7f, Back + 0.7f), Frame);
        stage.Mirror(side =>
        {
            stage.Rod("Corner", new(side * (Side + 0.15f), Bed, Front - 0.15f), new(side * (Side + 0.15f), Rim, Front - 0.15f), 0.24f,
                Frame);
            stage.Rod("Corner", new(side * (Side + 0.15f), Bed, Back), new(side * (Side + 0.15f), Lid, Back), 0.3f, Frame);
        });
        Depths();
        Ground(stage);
        Reef(stage);
        Pump(stage);
        Skylight(stage);
        Seat[] seats =
        [
            new(new(-20, Table, 6), 13), new(new(20.5f, Table, 5), 13), new(new(-21, Table, -5), 10), new(new(21, Table, -5.5f), 9),
        ];
        Onlookers.Seat(seats, Animal.Seal, Animal.Penguin, Animal.Hippo, Animal.Beaver);
    }

    /// <summary>Draws the colour of the water, as seen through the walls.</summary>
    static void Depths()
    {
        var sheet = new MeshBuilder();
        var blue = new Colour(0.04f, 0.30f, 0.66f);
        Vector3[] corners = [new(-Side, 0, Back), new(-Side, 0, Front), new(Side, 0, Front), new(Side, 0, Back)];
        foreach (var corner in corners.Select(static at => at with { Y = Bed }).Concat(corners)) sheet.Vertex(corner, Vector3.UnitY);
        sheet.Strip(0, corners.Length, corners.Length - 1);
        var walls = sheet.Build("Depths");
        walls.Colours = Array.ConvertAll(walls.Positions, at => at.Y < 0 ? blue.Toned(0.6f).WithAlpha(0.6f) : blue.WithAlpha(0.4f));
        new GameObject("Depths").Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = walls;
            renderer.SharedMaterial = Material.Make("Toybox/Particle");
            renderer.CastsShadows = false;
        });
    }

    /// <summary>Lays gravel with a bed of weed, which hides bruisers who are pulled down.</summary>
    static void Ground(Stage stage)
    {
        stage.Block("Gravel", Side, (Bed, Bed + 0.4f), (Front, Back), Stuff.Sand.Dyed(Slate).Scaled(3));
        var dice = new Dice(13);
        var bed = new StuffSet();
        for (var i = 0; i < 330; i++)
        {
            var at = new Vector3(dice.Range(-Side + 0.5f, Side - 0.5f), Bed + 0.4f, dice.Range(Front + 1.6f, Back - 1));
            var height = dice.Range(0.7f, 1.3f);
            bed.Egg(Stuff.Felt.Dyed(Colour.Lerp(Pine, Teal, dice.Unit())), at + Vector3.UnitY * height * 0.8f, new(0.34f, height, 0.1f),
                new(dice.Range(-14f, 14f), dice.Range(-50f, 50f), dice.Range(-16f, 16f)), 6);
        }
        for (var i = 0; i < 34; i++)
        {
            bed.Egg(Stuff.China.Dyed(InTurn(i)), new(i * 0.75f - 12.4f, Bed + 0.45f, Front + dice.Range(0.5f, 1.3f)),
                new Vector3(0.45f, 0.28f, 0.36f) * dice.Range(0.6f, 1.2f), new(0, dice.Range(0, 180f), 0), 8);
        }
        bed.Show("Weed", castsShadows: false);
    }

    /// <summary>Builds the picture behind the glass: a sea with paper waves, corals and stars stuck on it.</summary>
    static void Reef(Stage stage)
    {
        var paper = Stuff.Paper.Scaled(3);
        stage.Block("Picture", Side, (Bed, Lid), (Back, Back + 0.3f), paper.Dyed(new(0.16f, 0.40f, 0.68f))).Shadowless();
        for (var row = 0; row < 3; row++)
        {
            Vector2[] wave =
            [
                new(-Side, -6), new(Side, -6),
                .. Enumerable.Range(0, 81).Select(i => new Vector2(Side - i * Side / 40,
                    MathF.Abs(MathF.Sin(i * MathF.PI / 8 + row)) * -0.7f)),
            ];
            stage.Extrusion("Wave", new(0, 6.6f - row * 2.1f, Back - 0.03f - row * 0.03f), wave, 0.02f,
                paper.Dyed(Colour.Lerp(new(0.12f, 0.33f, 0.62f), new(0.06f, 0.18f, 0.45f), row / 2f))).Shadowless();
        }
        var dice = new Dice(5);
        for (var i = 0; i < 8; i++)
        {
            var at = new Vector3((i % 2 * 2 - 1) * (4.6f + i / 2 * 2.2f), i % 4 < 2 ? 5.4f : 3.6f,
                Back - 0.16f) + Vector3.UnitY * dice.Range(-0.5f, 0.5f);
            var felt = Stuff.Felt.Dyed(InTurn(i * 2));
            if (i % 3 == 0)
            {
                stage.Extrusion("Starfish", at, Outline.Rounded(Outline.Star(5, 0.8f, 0.36f), 0.1f), 0.1f, felt).Turned(0, 0, i * 20)
                    .Shadowless();
                continue;
            }
            var fish = stage.Group("Felt fish", at, new(0, i % 2 * 180, dice.Range(-12f, 12f))).Merged();
            fish.Egg("Body", default, new(0.7f, 0.42f, 0.05f), felt);
            fish.Extrusion("Tail", new(-0.5f, 0, 0), [default, new(-0.6f, 0.38f), new(-0.6f, -0.38f)], 0.04f, felt);
            fish.Egg("Eye", new(0.38f, 0.1f, 0), new(0.08f), Stuff.China.Dyed(Ink)).Shadowless();
        }
        RipplingLight.Lay(null, new(0, Lid / 2, Back - 0.3f), new(Side * 2, Lid, 0), 0.11f);
    }

    static void Pump(Stage stage)
    {
        var at = new Vector3(Side + 1.2f, 0, 7);
        var plastic = Stuff.Plastic.Dyed(Teal).Scaled(2);
        stage.Block("Pump", at with { Y = -2.5f }, new Vector3(1.7f, 5, 3),
            plastic.Printed(Print.Stripes(Navy, 0.14f, slant: 90).On(Faces.Front)));
        stage.Ball("Lamp", at + new Vector3(0, 2.55f, -0.8f), 0.22f, Stuff.Plastic.Dyed(Mint).Glowing());
        stage.Tube("Spout", 0.28f, Stuff.Plastic.Dyed(White), at + new Vector3(0, 2.4f, 0.4f), at + new Vector3(-0.5f, 3.4f, 0.4f),
            at + new Vector3(-1.6f, 3.2f, 0.4f), at + new Vector3(-1.9f, 1.5f, 0.4f), at + new Vector3(-1.9f, -1.5f, 0.4f));
        var bubbles = Sea.Bubbles(0.5f, rise: 0.9f)!;
        bubbles.Transform.Position = at + new Vector3(-2.4f, 0, 0.2f);
        bubbles.Rate = 9;
        bubbles.Size = (0.12f, 0.35f);
    }

    /// <summary>Builds the lid with its lamp. The lid stands open, or it would be in the way of a camera above it.</summary>
    static void Skylight(Stage stage)
    {
        var lid = stage.Group("Lid", new(0, Lid, Back), new(38, 0, 0));
        lid.Block("Hood", Side + 0.5f, (0, 0.5f), (-7, 0.3f), Frame);
        lid.Rod("Tube", new(-11, -0.4f, -3), new(11, -0.4f, -3), 0.35f, Stuff.Plastic.Dyed(Frost).Glowing(3));
        var renderer = lid.Shadowless().Renderer();
        lid.Add<Aquarium_Skylight>(made => (made.skylight, made.showHeight) = (renderer, 15));
    }
}
