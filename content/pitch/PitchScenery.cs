/*
 * Dresses the stage with things that are only looked at, apart from the two components that Build
 * adds for player rings and goal parties. Build draws the field first, then the breakfast, the
 * kitchen with its window, and the bead frame. The lamps and onlookers are made while GoalParty is
 * being added, since it needs both to celebrate. Positions are in stage coordinates, with the
 * camera at negative z and the window at positive z.
 */
using KZ.Example;
using static KZ.Content.Dyes;
using static KZ.Content.Pitch;

namespace KZ.Content;

/// <summary>The kitchen round the pitch: breakfast is on the table, the sun shines in, and the plush animals watch.</summary>
static class PitchScenery
{
    /// <summary>
    /// The z of the window's frame, and the height of the middle of its sill. Kitchen and Garden
    /// both measure from them, so the view stays within the frame.
    /// </summary>
    const float Wall = 20, Sill = 1.2f;

    public static Stuff TableCloth => Stuff.Canvas.Dyed(White).Printed(Print.Gingham(Sand.Toned(0.92f), 1.2f)) with { Bevel = 0.4f };

    public static void Build(Stage stage)
    {
        PitchField.Build(stage);
        Table(stage);
        Kitchen(stage);
        BeadFrame.Build(stage, new Vector3(0, TableTop, 8.6f));
        new GameObject("Player rings").Add<PlayerRings>();
        // The order of the lamps matters: GoalParty takes index 0 when the ball is at negative x,
        // which is where Mouth(0) lies.
        new GameObject("Goal party").Add<GoalParty>(static party => (party.Lamps, party.Fans) = ([Lamp(0), Lamp(1)], Fans()));
    }

    static void Table(Stage stage)
    {
        // Fans seats onlookers at the first three of these mugs and at the fruit bowl by repeating
        // their coordinates, so move both together.
        foreach (var (glaze, x, z, turn) in ((Colour, float, float, float)[])
            [(Rose, -7.2f, 10, 200), (Lilac, 7.2f, 10, -15), (Teal, -16.4f, 2.5f, 170), (Butter, 22, 9, 0)])
            Lay(() => Breakfast.Mug(glaze), Stuff.China, (x, z, turn));
        Lay(Breakfast.FruitBowl, Stuff.China, (14, 12.2f, 10));
        Lay(Breakfast.Teapot, Stuff.China, (-14.5f, 12.5f, 170));
        Lay(Breakfast.Milk, Stuff.Paper, (-8.5f, 16, 20));
        Lay(Breakfast.JamJar, Stuff.China, (7, 15.5f, 10), (-21, 7.5f, -30));
        Lay(Breakfast.Plate, Stuff.China, (18.2f, 1.5f, 10), (-18, -6.5f, 150));
        Lay(Breakfast.EggCup, Stuff.China, (15.3f, 6.6f, 0), (-15, 7, 0));
        Lay(Breakfast.Spoon, Stuff.Steel, (15.5f, -5.5f, 25), (-4, -10.6f, 80));
        Lay(Breakfast.Plant, Stuff.Felt, (22, 16.5f, 0));
        var dice = new Dice(4);
        // Even rings fall round one spill and odd ones round the other. The colour goes by threes,
        // so both spills get both colours.
        for (var i = 0; i < 26; i++)
        {
            // These are rings of spilt cereal.
            var place = (i % 2 == 0 ? new Vector2(8, -11) : new Vector2(16.5f, -8)) + dice.InCircle() * new Vector2(4, 1.9f);
            stage.Shape("Cereal", new(place.X, TableTop + 0.1f, place.Y), static () =>
                MeshKit.Ring(0.2f, 0.11f, 10), Stuff.Sand.Dyed(i % 3 == 0 ? Ochre : Cocoa));
        }

        // Places are given as x, z and a turn in degrees. The height is left out, because
        // everything laid here stands on the table top.
        void Lay(Func<Mesh> thing, Stuff stuff, params (float X, float Z, float Turn)[] places)
        {
            foreach (var (x, z, turn) in places) stage.Shape("Breakfast", new(x, TableTop, z), thing, stuff).Turned(0, turn, 0);
        }
    }

    /// <summary>Builds the tiled wall behind the table, and the window.</summary>
    static void Kitchen(Stage stage)
    {
        const float half = 11, height = 16;
        var room = stage.Group("Kitchen").Merged();
        Stuff tiles = Stuff.Tile.Scaled(3.2f), paint = Stuff.Wood.Dyed(White).Scaled(2);
        room.Block("Wall", x: 57, y: (-19, 36), z: (Wall + 0.25f, Wall + 1), tiles);
        room.Block("Floor", x: 57, y: (-20, -18.5f), z: (-60, Wall + 1), Stuff.Planks.Dyed(Cocoa).Scaled(4));
        room.Block("Sill", x: half + 1.5f, y: (Sill - 0.3f, Sill + 0.3f), z: (Wall - 1.9f, Wall + 0.7f), paint);
        // The middle upright, number 1, is narrower than the two at the sides of the window.
        room.Row(3, new(-half, Sill, Wall), new(half, Sill, Wall), (foot, i) =>
            room.Block("Bar", foot, new(i == 1 ? 0.7f : 1.2f, height, 0.8f), paint));
        room.Row(3, new(0, Sill + 0.15f, Wall), new(0, Sill + height, Wall), (foot, _) =>
            room.Block("Bar", foot, new(2 * half, 0.7f, 0.7f), paint));
        room.Mirror(side =>
        {
            room.Block("Wall", x: (side * 57, side * 58), y: (-19, 36), z: (-60, Wall + 1), tiles);
            // Five folds run from 2 outside the window's edge to 1.4 inside it, so the curtain
            // overlaps the opening. Odd folds are toned lighter, which sets neighbours apart.
            room.Row(5, new(side * (half + 2), Sill + 1.6f, Wall - 0.9f), new(side * (half - 1.4f), Sill + 1.6f, Wall - 0.9f),
                (foot, fold) =>
                room.Rod("Curtain", foot, foot + Vector3.UnitY * height, 0.6f, Stuff.Canvas.Dyed(Rose.Toned(1.05f + fold % 2 * 0.1f))
                    .Scaled(2)));
        });
        room.Shape("Plant", new(-5, Sill + 0.3f, Wall - 1), Breakfast.Plant, Stuff.Felt).Transform.LocalScale = new Vector3(0.7f);
        room.Shadowless();
        Garden(half, height);
    }

    /// <summary>Builds the garden behind the window, too bright to have much colour.</summary>
    static void Garden(float half, float height)
    {
        // The window is no hole. The wall runs on behind it, its face at Wall + 0.25, and the
        // garden is a stack of flat shapes just in front of that, so their depths must stay below
        // 0.25.
        var garden = new ToySet()
            .Add(MeshKit.Box(new Vector3(2 * half, height, 0.02f), 0), new(0, Sill + height / 2, Wall + 0.2f), new(0.8f, 0.92f, 1.05f));
        var dice = new Dice(6);
        // Bushes are spread from x -9.2 to 9.17, and the side bars hide the outermost edges. Each
        // lies 0.005 nearer than the one before, so that overlapping discs don't flicker.
        for (var i = 0; i < 12; i++)
        {
            var leaves = Colour.Lerp(new(0.6f, 0.8f, 0.55f), new(0.82f, 0.93f, 0.62f), dice.Unit());
            garden.Add(MeshKit.Extrude(Outline.Circle(dice.Range(1.1f, 1.9f)), 0.005f, 0),
                new(-9.2f + i * 1.67f, Sill + dice.Range(0.7f, 1.5f), Wall + 0.17f - i * 0.005f), leaves);
        }
        garden.Egg(new(-6.5f, Sill + 5.2f, Wall + 0.17f), new(1.5f, 1.5f, 0.01f), new(1.6f, 1.45f, 0.9f), sides: 24);
        garden.Show("Garden", Material.Make("Toybox/Unlit")!, fill: static renderer => renderer.CastsShadows = false);
    }

    /// <summary>Seats the onlookers on the mugs and the fruit bowl.</summary>
    static Audience Fans()
    {
        var field = new Vector3(0, 0, -12);
        // Keep a seat for each animal: four of both are passed here. The fourth mug on the table,
        // at x 22, has none.
        return Onlookers.Seat(
            [new(new(-7.2f, 1.3f, 10), 3.3f, field), new(new(7.2f, 1.4f, 10), 3.1f, field), new(new(-16.4f, 0.6f, 2.5f), 3.3f, field),
            new(new(14, 1.6f, 12.4f), 4, field)],
            Animal.Lion, Animal.Bear, Animal.Giraffe, Animal.Elephant);
    }

    /// <summary>Adds a lamp with a bulb on each post of a goal.</summary>
    static ExampleGoalBehaviour Lamp(int crew)
    {
        var mouth = Mouth(crew);
        var lamp = new GameObject("Goal lamps").Add<ExampleGoalBehaviour>();
        foreach (var post in (ReadOnlySpan<Vector3>)[mouth.From, mouth.To])
        {
            var bulb = new GameObject("Bulb", lamp.Transform);
            // This puts the bulb right above the post that PitchField draws. For a post at (10.25,
            // 0, 2) it gives x 10.39 and z 2.14, the same 0.14 outwards and sideways as there, so
            // change them together.
            bulb.Transform.Position = post * 1.014f + new Vector3(0, GoalHeight + 0.6f, post.Z * 0.055f);
            bulb.Add<MeshRenderer>(static glass =>
                (glass.Mesh, glass.SharedMaterial) = (MeshKit.Sphere(0.32f, 16), Material.Lit(Butter, "Bulb")));
            lamp.targetLights.Add(bulb.Add<Light>(static light =>
            {
                light.Kind = LightKind.Point;
                light.Colour = new Colour(1, 0.85f, 0.5f);
                light.Range = 9;
                light.Intensity = 8;
                // The lamp starts switched off, and Bulb keeps the glow at 0 until it is enabled.
                // The intensity is set all the same, since Bulb reads it as the full brightness.
                light.Enabled = false;
            }));
            // Bulb comes last, because it needs the renderer and the light on the same object.
            bulb.Add<Bulb>();
        }
        return lamp;
    }
}
