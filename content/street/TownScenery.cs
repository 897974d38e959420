using static KZ.Content.Dyes;
using static KZ.Content.TownMat;

namespace KZ.Content;

/// <summary>What is only seen of the town: the felt of the mat with all that is sewn on it, the table's legs, and the nursery.</summary>
static class TownScenery
{
    /// <summary>The height of the nursery's floor.</summary>
    public const float Floor = -17;

    /// <summary>How far the square hole under the plughole reaches from its middle.</summary>
    const float Hole = 2;

    public static void Build(Stage stage)
    {
        Backdrops.Nursery(Floor, clear: 54);
        Street(stage);
        Square(stage);
        stage.Mirror(side =>
        {
            foreach (var z in (float[])[Near + 3, Far - 3])
                stage.Cylinder("Table leg", new(side * (Side - 3), Floor, z), 1, -Floor - 1.2f, BigThings.Painted(Honey), top: 1.6f)
                    .Shadowless();
            for (var i = 0; i < 4; i++)
            {
                stage.Block("Box", new Vector3(side * 42.5f, Floor + i * 3.95f, 0), new Vector3(19 - i % 2 * 3, 3.95f, 12 - i),
                    Stuff.Cardboard.Dyed(InTurn(i + (int)side)).Scaled(3)).Turned(0, (i % 2 * 2 - 1) * 5, 0).Shadowless();
            }
        });
        stage.Block("Shelf", Side, (-1.2f, 2.5f), (Far, Far + 9), BigThings.Painted(Honey)).Shadowless();
        Onlookers.Seat(((float[])[-25, -13, -3, 8, 20, 28]).Select(static x => new Seat(new(x, 2.5f, Far + 5), 11, new(x / 2, 0, -20))),
            Animal.Elephant, Animal.Bear, Animal.Giraffe, Animal.Lion, Animal.Hippo, Animal.Penguin);
    }

    static void Street(Stage stage)
    {
        var line = Stuff.Felt.Dyed(White);
        Patch(stage, Side + 1, 4.05f, Stuff.Felt.Dyed(new(0.37f, 0.39f, 0.45f)));
        for (var x = -29f; x < 30; x += 3.6f)
            if (MathF.Abs(MathF.Abs(x) - DollsHouse.X) > 2.8f) Patch(stage, (x - 0.9f, x + 0.9f), 0.13f, line, layer: 2);
        stage.Mirror(side =>
        {
            for (var z = -3.3f; z < 4; z += 1.1f)
                Patch(stage, (side * (DollsHouse.X - 1.6f), side * (DollsHouse.X + 1.6f)), (z - 0.3f, z + 0.3f), line, 2);
        });
        Vector2[] arrow = [new(-1.3f, 0), new(-0.2f, -0.6f), new(-0.2f, -0.2f), new(1.3f, -0.2f), new(1.3f, 0.2f), new(-0.2f, 0.2f),
            new(-0.2f, 0.6f)];
        foreach (var x in (float[])[-21, 0, 21])
            stage.Extrusion("Arrow", new(x, 0.012f, StreetsRemake.Lane), arrow, 0.02f, line.Dyed(Butter)).Turned(90, 0, 0).Shadowless();
    }

    /// <summary>A round place with rays about the plughole, a park on the left and a car park on the right.</summary>
    static void Square(Stage stage)
    {
        var (lawn, edge) = (Stuff.Felt.Dyed(new(0.47f, 0.60f, 0.40f)), Side - 0.2f);
        var daisies = Print.Picture("Daisy", static daisy =>
        {
            foreach (var at in Spots.Ring(5, default, 0.13f).Points) daisy.Disc(new(at.X, at.Z), 0.08f, White);
            daisy.Disc(default, 0.07f, Butter);
        });
        var meadow = lawn.Printed(daisies.Repeated(1.9f));
        Patch(stage, edge, (Near + 0.2f, -17), meadow);
        Patch(stage, (-edge, -Hole), (-17, -5), meadow);
        Patch(stage, (Hole, 14), (-17, -5), meadow);
        stage.Mirror(side => Patch(stage, Hole, (StreetsRemake.Plughole.Z + side * Hole, StreetsRemake.Plughole.Z + side * 6), lawn));
        Plaza(stage);
        Patch(stage, (14, edge), (-17, -5), Stuff.Felt.Dyed(Pebble));
        for (var x = 16; x < 28; x += 3) Patch(stage, (x - 0.08f, x + 0.08f), (-16.5f, -11.5f), Stuff.Felt.Dyed(White), layer: 2);
        stage.Cylinder("Pond", new(-23, -0.02f, -13), 3, 0.05f,
            Stuff.Felt.Dyed(Sky).Printed(Print.Stripes(Frost, 0.35f, slant: 90, share: 0.2f)))
            .Scaled(1.4f, 1, 1).Shadowless();
    }

    static void Plaza(Stage stage)
    {
        const float rim = 5.9f;
        var (at, paving) = (StreetsRemake.Plughole, Stuff.Felt.Dyed(new(0.66f, 0.62f, 0.60f)));
        // One way leads to the pond, the other to the car park.
        foreach (var x in (Reach[])[(-20, -4), (4, 14)]) Patch(stage, x, (at.Z - 1.3f, at.Z + 1.3f), paving, layer: 2);
        stage.Lathe("Plaza", at, paving.Dyed(Cream), new(rim, -0.02f), new(rim, 0.03f), new(2.9f, 0.03f)).Shadowless();
        var ray = Outline.Rounded([new(-0.45f, 2.6f), new(0.45f, 2.6f), new(1, rim - 0.5f), new(-1, rim - 0.5f)], 0.1f);
        for (var turn = 0; turn < 360; turn += 45)
        {
            stage.Extrusion("Ray", at with { Y = 0.032f }, ray, 0.02f, paving.Dyed(Colour.Lerp(Slate, Cream, 0.4f))).Turned(90, turn, 0)
                .Shadowless();
        }
    }

    static void Patch(Stage stage, Reach x, Reach z, Stuff felt, int layer = 1) =>
        stage.Block("Felt", x, (-0.02f, layer * 0.012f), z, felt).Shadowless();
}
