/*
 * Assembles everything round the town's play area. Build puts up the nursery backdrop first, then
 * the road, the park, the hem, the clouds and the benches under the table, and finally the legs,
 * boxes and shelf. The mat's surface is near y = 0 and the nursery's floor at -17, so what stands
 * below measures its height from Floor. Patch is the shared way to lay a rectangle of felt, and
 * TownPark uses it too.
 */
using static KZ.Content.Dyes;
using static KZ.Content.TownMat;

namespace KZ.Content;

/// <summary>The scenery of the town: the felt of the mat with everything that is sewn on it, the table's legs, and the nursery.</summary>
static class TownScenery
{
    /// <summary>The height of the nursery's floor.</summary>
    public const float Floor = -17;

    public static void Build(Stage stage)
    {
        Backdrops.Nursery(Floor, clear: 54);
        Street(stage);
        TownPark.Build(stage);
        Hem(stage);
        Clouds(stage);
        UnderTheTable(stage);
        stage.Mirror(side =>
        {
            // Each leg starts on the floor and is 15.8 high, so it ends at -1.2, level with the
            // shelf's underside and the curtain's top.
            foreach (var z in (float[])[Near + 3, Far - 3])
                stage.Cylinder("Table leg", new(side * (Side - 3), Floor, z), 1, -Floor - 1.2f, BigThings.Painted(Honey), top: 1.6f)
                    .Shadowless();
            // Each box is raised by 3.95, the height of the one below, so the stack has no gaps.
            // Width alternates between 19 and 16 and the turn between -5 and 5 degrees. On the
            // negative side the first colour index is -1, which InTurn has to accept.
            for (var i = 0; i < 4; i++)
            {
                stage.Block("Box", new Vector3(side * 42.5f, Floor + i * 3.95f, 0), new Vector3(19 - i % 2 * 3, 3.95f, 12 - i),
                    Stuff.Cardboard.Dyed(InTurn(i + (int)side)).Scaled(3)).Turned(0, (i % 2 * 2 - 1) * 5, 0).Shadowless();
            }
        });
        stage.Block("Shelf", Side, (-1.2f, 2.5f), (Far, Far + 9), BigThings.Painted(Honey)).Shadowless();
        // The seats' height of 2.5 is the top of the shelf; change both together.
        Onlookers.Seat(((float[])[-25, -13, -3, 8, 20, 28]).Select(static x => new Seat(new(x, 2.5f, Far + 5), 11, new(x / 2, 0, -20))),
            Animal.Elephant, Animal.Bear, Animal.Giraffe, Animal.Lion, Animal.Hippo, Animal.Penguin);
    }

    /// <summary>Lets cotton clouds drift above the camera's view. Their long shadows cross lawn and road.</summary>
    static void Clouds(Stage stage)
    {
        // The three lanes repeat every 30 along x, and the drift starts again after 30, which
        // takes 50 seconds. At that jump each cloud moves to where the one three places before it
        // was, in the same lane, so the pattern seems to go on. This holds only while the wrap
        // equals the number of lanes times apart.
        const float apart = 10, speed = 0.6f;
        var home = new Vector3(-16, 17, 0);
        float[] lanes = [-27, -15, -21];
        stage.Show("Clouds", home, () =>
        {
            var clouds = new StuffSet();
            for (var i = 0; i < 3 * lanes.Length; i++)
            {
                // Five balls form a cloud, largest in the middle. In C# the remainder keeps its
                // sign, so -1 % 2 * -1 is 1, and both odd balls are raised by 0.25 while the even
                // ones stay at 0.
                for (var ball = -2; ball <= 2; ball++)
                    clouds.Ball(Stuff.Cotton, new(i * apart, ball % 2 * ball * 0.25f, lanes[i % lanes.Length] + ball * 1.1f),
                        1.5f - MathF.Abs(ball) * 0.3f, 8);
            }
            return clouds;
        }).Animated((clouds, time) => clouds.Position = home + Vector3.UnitX * (time * speed % (lanes.Length * apart)));
    }

    /// <summary>Hangs the mat's border over the near edge, which is usually in view.</summary>
    static void Hem(Stage stage)
    {
        const int flaps = 40;
        // The flaps divide the whole edge, so a change of their number needs no other change.
        var width = 2 * Side / flaps;
        var felt = Stuff.Felt;
        var border = felt.Dyed(Navy.Toned(1.2f)).Printed(Print.Dots(Cream, 0.7f, 0.5f));
        stage.Block("Border", Side, (-0.88f, -0.03f), (Near - 0.04f, Near), border).Shadowless();
        // Straight sides down to -0.55, then a half circle squashed to a depth of 0.7. The angle
        // runs from 180 to 360 degrees, so the lowest point, at i = 4, is -1.25.
        Vector2[] flap =
        [
            new(-width / 2, 0), .. Enumerable.Range(0, 9).Select(i => MathF.SinCos(MathF.PI * (1 + i / 8f)))
                .Select(way => new Vector2(way.Cos * width / 2, way.Sin * 0.7f - 0.55f)),
            new(width / 2, 0),
        ];
        for (var i = 0; i < flaps; i++)
        {
            // Half a width is added so that the first flap starts exactly at -Side and the last
            // ends at Side.
            stage.Extrusion("Flap", new((i + 0.5f) * width - Side, -0.92f, Near - 0.24f), flap, 0.05f,
                felt.Dyed(Colour.Lerp(InTurn(i), Pebble, 0.25f))).Shadowless();
        }
    }

    /// <summary>Seats onlookers under the table, who watch falling bruisers.</summary>
    static void UnderTheTable(Stage stage)
    {
        const float half = Side - 4, top = -10.2f, rise = 3, depth = 4.2f, back = -11.5f;
        var seats = new List<Seat>();
        for (var row = 0; row < 3; row++)
        {
            // Each row is 3 lower and 4.2 nearer than the one behind it: the tops are at -10.2,
            // -13.2 and -16.2, the last still above the floor at -17.
            var height = top - row * rise;
            var near = back - (row + 1) * depth;
            var paint = BigThings.Painted(row switch { 0 => Honey, 1 => Mint, _ => Apricot });
            stage.Block("Bench", half, (Floor, height), (near, near + depth), paint).Shadowless();
            // The middle row starts 2 further along, about half the spacing of 3.9, so its heads
            // are between those of its neighbours. The back row leaves out the two seats nearest
            // the middle, at x = -2.1 and 1.8.
            for (var x = row % 2 * 2 - 25.5f; x < half - 1; x += 3.9f)
                if (row > 0 || MathF.Abs(x) > 3) seats.Add(new Seat(new(x, height, near + 2), 4.4f, new(x * 0.7f, 0, -50)));
        }
        var curtain = Stuff.Canvas.Dyed(Slate).Scaled(3).Printed(Print.Stripes(Navy, 1));
        stage.Block("Curtain", half, (Floor, -1.2f), (back, back + 0.4f), curtain).Shadowless();
        Onlookers.Crowd(seats, Animal.Hippo, Animal.Seal, Animal.Giraffe, Animal.Elephant, Animal.Bear, Animal.Lion);
    }

    static void Street(Stage stage)
    {
        var line = Stuff.Felt.Dyed(White);
        Patch(stage, Side + 1, 4.05f, Stuff.Felt.Dyed(new(0.31f, 0.34f, 0.43f)));
        // Dashes of 1.8 with gaps as long. Those whose middle is within 2.8 of a crossing are left
        // out: the crossing reaches 1.6 and half a dash 0.9, so at least 0.3 stays free.
        for (var x = -29f; x < 30; x += 3.6f)
            if (MathF.Abs(MathF.Abs(x) - DollsHouse.X) > 2.8f) Patch(stage, (x - 0.9f, x + 0.9f), 0.13f, line, layer: 2);
        stage.Mirror(side =>
        {
            // Seven stripes from -3.3 to 3.3. The limit of 4 lies between the last stripe and the
            // next step at 4.4, so rounding in the sum can't add or drop one.
            for (var z = -3.3f; z < 4; z += 1.1f)
                Patch(stage, (side * (DollsHouse.X - 1.6f), side * (DollsHouse.X + 1.6f)), (z - 0.3f, z + 0.3f), line, 2);
        });
        // The tip is at negative x, the way the trucks drive.
        Vector2[] arrow = [new(-1.3f, 0), new(-0.2f, -0.6f), new(-0.2f, -0.2f), new(1.3f, -0.2f), new(1.3f, 0.2f), new(-0.2f, 0.2f),
            new(-0.2f, 0.6f)];
        foreach (var x in (float[])[-21, 0, 21])
            stage.Extrusion("Arrow", new(x, 0.012f, StreetsRemake.Lane), arrow, 0.02f, line.Dyed(Butter)).Turned(90, 0, 0).Shadowless();
    }

    /// <summary>
    /// Lays a rectangle of felt whose top is at 0.012 times the layer. Whatever overlaps needs a
    /// different layer, since equal tops would flicker.
    /// </summary>
    public static void Patch(Stage stage, Interval x, Interval z, Stuff felt, int layer = 1) =>
        stage.Block("Felt", x, (-0.02f, layer * 0.012f), z, felt).Shadowless();
}
