/*
 * Lays a ring of sand round the moat and sets objects on it by angle and distance. Build makes the
 * tin stacks and the onlookers outside the visual-only step, and the rest of the scenery inside
 * it. Castle, Spade and Sieve each fill a group that Build has already placed, so they work in
 * local coordinates. Boats is called by Moat instead, with the tide that the tugs follow. Radius
 * and Bottom also size the water in Moat and the sand under the quays, so a change to them reaches
 * beyond the beach.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The scenery round the moat, on every side since the camera turns with the crane: a beach with castles and stacks, and dunes.
/// </summary>
static class Sandpit
{
    /// <summary>The height of the moat's floor, and the distance from the driven crane at which the highest flood ends.</summary>
    public const float Bottom = -7, Radius = 50;

    /// <summary>The distance of the beach, which is beyond the reach of the driven box, and its height.</summary>
    const float Shore = 32, Beach = -2.9f;

    static Stuff Sand => Stuff.Sand.Dyed(new(0.82f, 0.76f, 0.62f)).Scaled(3);

    public static void Build(Stage stage)
    {
        // The fifteen boxes take the seeds 30 to 44 in the order of building, and TinBox.Make
        // picks each one's first colour by its seed.
        var seed = 30;
        // The angles of stacks, seats, castles, spades and sieves interleave, at least 10 degrees
        // apart, which is about 6 units at this distance. Check a new angle against all five
        // lists.
        foreach (var angle in (float[])[38, 100, 205, 300, 352])
        {
            var stack = stage.Group("Stack", Seats.PointAt(angle, Shore + 4.5f, Beach), new(0, angle + 8, 0)).Scenery().Merged();
            // A box is 6 wide and 2 high: two stand side by side with 0.4 between them, and the
            // third, at height 2, rests across both.
            foreach (var foot in (Vector3[])[new(-3.2f, 0, 0), new(3.2f, 0, 0.4f), new(-0.8f, 2, 0.2f)]) TinBox.Make(stack, foot, seed++);
        }
        Seat[] seats = [.. ((float[])[17, 125, 180, 262]).Select(static angle => new Seat(Seats.PointAt(angle, Shore + 5, Beach), 7.5f))];
        stage.Onlookers(seats, Animal.Seal, Animal.Penguin, Animal.Seal, Animal.Hippo);
        stage.VisualOnly(() =>
        {
            Backdrops.Garden(Bottom - 0.3f, clear: 60);
            // The profile runs from the outer rim inwards and down to the moat's floor. The
            // highest flood, at 2.4, meets the slope between (46, 1.5) and (50, 3.2), about 48
            // out, so the edge of the water at 50 is buried in sand.
            stage.Lathe("Sand", default, Sand, new(56, Bottom), new(56, 3), new(Radius, 3.2f), new(46, 1.5f), new(42, Beach + 0.4f),
                new(Shore + 2, Beach),
                new(Shore, Containers.Surface), new(Shore - 5, Bottom), new(0, Bottom)).Shadowless();
            // Eight boards at distance 55 make an octagon with sides of about 45.6, so a width of
            // 48 lets them overlap at the corners. They stand from -7 up to 5, higher than the rim
            // of the sand.
            stage.Ring(8, default, 55, (at, _) =>
                stage.Block("Board", at with { Y = Bottom }, new(48, 12, 2.5f), Stuff.Wood.Scaled(5)).Shadowless(), 22.5f);
            // Dunes, castles and pebbles draw from this dice in turn, so one draw more or less
            // changes what is built after it. The stage's LayoutDice, which the quays use, is not
            // touched.
            var dice = new Dice(11);
            stage.Ring(22, default, 46, (at, _) =>
                stage.Egg("Dune", at with { Y = -2 }, new(dice.Range(7f, 10f), dice.Range(4f, 7f), 5), Sand).Shadowless());
            foreach (var angle in (float[])[2, 56, 78, 148, 228, 280, 328])
                Castle(stage.Group("Castle", Seats.PointAt(angle, Shore + 4, Beach), new(0, angle, 0)).Merged(), dice);
            foreach (var angle in (float[])[27, 165, 245])
                Spade(stage.Group("Spade", Seats.PointAt(angle, Shore + 3, Beach), new(8, angle, 16)).Merged(), (int)angle);
            foreach (var angle in (float[])[67, 192, 315])
                Sieve(stage.Group("Sieve", Seats.PointAt(angle, Shore + 5.5f, Beach + 2.2f), new(-50, angle, 0)).Merged(), (int)angle);
            stage.Ring(40, default, Shore + 1.6f, (at, i) => stage.Egg("Pebble", (at * dice.Range(0.99f, 1.04f)) with { Y = Beach - 0.2f },
                new Vector3(0.8f, 0.45f, 0.6f) * dice.Range(0.6f, 1.4f),
                    Stuff.China.Dyed(i % 3 == 0 ? Pink : i % 3 == 1 ? White : Pebble)));
        });
    }

    /// <summary>Puts tugs and buoys on the water, low enough for a box to pass over them.</summary>
    public static void Boats(Stage stage, Transform tide)
    {
        // Each entry holds x, z and a heading in degrees, not a point in space.
        Vector3[] moorings = [new(13.5f, 17, 80), new(-4, 12, 20), new(-12, 1, 160), new(-6, -14, 60), new(13, -16, -70), new(26, -13, 10),
            new(-19, 15, 100), new(-20, -13, 0)];
        foreach (var (i, (x, z, heading)) in moorings.Select(static at => (at.X, at.Y, at.Z)).Index())
        {
            // The tide is read anew whenever the pose is set, so the tugs rise with the flood. The
            // index shifts the phase of each sine, which keeps them from rocking in step.
            var boat = stage.Group("Tug")
                .Animated((afloat, time) => afloat.SetPose(new(x, tide.Position.Y + MathF.Sin(time * 1.3f + i) * 0.06f, z),
                Maths.FromEuler(MathF.Sin(time + i) * 3, heading + MathF.Sin(time * 0.2f + i) * 12, MathF.Sin(time * 1.6f + i) * 4)));
            boat.Extrusion("Hull", new(0, 0.1f, 0),
                Outline.Rounded([new(-1.1f, -2), new(1.1f, -2), new(1.15f, 0.9f), new(0, 2.8f), new(-1.15f, 0.9f)], 0.6f), 0.9f,
                Stuff.Plastic.Dyed(InTurn(i))).Turned(90, 0, 0);
            boat.Block("Cabin", new(0, 0.5f, -0.1f), new(1.4f, 0.75f, 1.8f), Stuff.Plastic.Dyed(White)
                .Printed(Print.Dots(Navy, 0.7f, 0.4f).On(Faces.Sides)));
            boat.Cylinder("Funnel", new(0, 1.2f, -0.4f), 0.3f, 0.6f, Stuff.Plastic.Dyed(InTurn(i + 2)));
        }
    }

    static void Castle(Piece castle, Dice dice)
    {
        // The dye needs its class name here, since this class has a property Sand that hides it.
        var patted = Sand.Dyed(Dyes.Sand.Toned(0.94f)).Scaled(1.5f);
        castle.Block("Wall", new(0, -0.3f, 0), new(5, 2.2f, 1.4f), patted);
        foreach (var x in (float[])[-2.7f, 0, 2.7f])
        {
            var height = x == 0 ? dice.Range(4f, 5f) : dice.Range(2.6f, 3.4f);
            castle.Cylinder("Tower", new(x, -0.3f, x == 0 ? 1 : 0), 1.5f, height, patted, top: 1.1f);
            castle.Ring(6, new(x, height - 0.4f, x == 0 ? 1 : 0), 0.85f, (at, _) =>
                castle.Block("Merlon", at, new(0.55f, 0.6f, 0.45f), patted));
            // Only the middle tower goes on to get a pole and flag, so the draw for the flag's
            // colour falls between the heights of the second and third towers.
            if (x != 0) continue;
            castle.Rod("Pole", new(0, height - 0.4f, 1), new(0, height + 2, 1), 0.06f, Stuff.Wood);
            castle.Extrusion("Flag", new(0, height + 1.5f, 1), [new(0, -0.45f), new(1.5f, 0), new(0, 0.45f)], 0.04f,
                Stuff.Paper.Dyed(InTurn(dice.Range(0, 6))));
        }
    }

    /// <summary>
    /// The number only chooses the colour; Build passes the angle for it.
    /// </summary>
    static void Spade(Piece spade, int number)
    {
        var plastic = Stuff.Plastic.Dyed(InTurn(number)).Scaled(3);
        spade.Block("Blade", new(0, -1, 0), new(3, 4, 0.4f), plastic);
        spade.Rod("Shaft", new(0, 2, 0), new(0, 7, 0), 0.35f, plastic);
        spade.Shape("Grip", new(0, 8, 0), static () => MeshKit.Ring(0.95f, 0.28f), plastic).Turned(90, 0, 0);
    }

    static void Sieve(Piece sieve, int number)
    {
        var plastic = Stuff.Plastic.Dyed(InTurn(number)).Scaled(3);
        sieve.Lathe("Rim", default, plastic, new(2.9f, 0), new(3.3f, 0), new(3.3f, 1), new(2.9f, 1), new(2.9f, 0));
        for (var i = -3; i <= 3; i++)
        {
            var at = i * 0.75f;
            // Half the chord of a circle of radius 3 at this offset, where 0.5625 is 0.75 squared.
            // The middle rods reach 3 to each side, the outermost, at 2.25, about 1.98. The ends
            // are thus hidden in the rim, which runs from 2.9 to 3.3.
            var half = MathF.Sqrt(9 - i * i * 0.5625f);
            sieve.Rod("Mesh", new(at, 0.2f, -half), new(at, 0.2f, half), 0.09f, plastic);
            sieve.Rod("Mesh", new(-half, 0.2f, at), new(half, 0.2f, at), 0.09f, plastic);
        }
    }
}
