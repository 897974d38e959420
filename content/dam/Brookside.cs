/*
 * Draws the surroundings of the dam, which are only looked at. Build runs wholly inside VisualOnly
 * and hands one seeded Dice through the shores, the far bank, the lilies and the leaves in turn,
 * while the helpers gather shapes in a StuffSet for Show. The upper lilies, the raft and the
 * beaver hang from the reservoir's surface, which Flood lifts, so they rise with it.
 */
using static KZ.Content.Dam;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The scenery round the dam: a garden with banks, pebbles and daisies, lily pads, the beaver who built it all, and leaves overhead.
/// </summary>
static class Brookside
{
    const float Bank = 17, UpperLawn = 3.8f, LowerLawn = -2.4f, FarShore = 34;

    /// <param name="surface">The surface of the reservoir. Things that float on it rise with it.</param>
    public static void Build(Stage stage, Transform surface) => stage.VisualOnly(() =>
    {
        // The fixed seed gives the same garden each time. The helpers below share this dice, so an
        // added draw or a changed order of calls alters whatever is drawn later.
        var dice = new Dice(4);
        Ground().Show("Lawns", castsShadows: false);
        stage.Mirror(side => Shore(side, dice).Show("Shore", castsShadows: false));
        FarBank(dice).Show("Far bank", castsShadows: false);
        // Position is set after the lilies join the surface, so their x and z stay those of the
        // world, and only later movement of the surface carries them.
        Lilies(dice, (Back + 2, FarShore - 4), 16).Show("Lilies", surface, castsShadows: false)
            .Transform.Position = Vector3.UnitY * ReservoirLevel;
        Lilies(dice, (-17, Dam.Edge - 3), 9).Show("Lilies", castsShadows: false).Transform.Position = Vector3.UnitY * PlungeLevel;
        Beaver(surface);
        Leaves(stage, dice);
    });

    static StuffSet Ground()
    {
        var (lawn, sand) = (Stuff.Felt.Dyed(new(0.44f, 0.58f, 0.35f)).Scaled(4), Stuff.Sand.Scaled(3));
        // Boxes are placed by their middles, so each top lies half a height above. The far lawn
        // ends up at 3.78, just below the side lawns at 3.8, which keeps them from flickering
        // where they overlap.
        var ground = new StuffSet().Add(sand, MeshKit.Box(46, 2, 300, 0), new(0, -6.2f, -146))
            .Add(sand, MeshKit.Box(2 * Bank, 2, 40, 0), new(0, -2, Back + 20))
            .Add(lawn, MeshKit.Box(2 * Bank + 6, 12, 300, 1.2f), new(0, UpperLawn - 6.02f, FarShore + 150));
        foreach (var side in (float[])[-1, 1])
        {
            // The upper lawn starts at z = 2 (152 - 150) and the lower one reaches z = 5 (-150 +
            // 155), so no gap opens at the step between them.
            ground.Add(lawn, MeshKit.Box(new(300, 12, 300), 1.6f, 3), new(side * (Bank + 149.5f), UpperLawn - 6, 152))
                .Add(lawn, MeshKit.Box(new(300, 6, 310), 1.2f, 3), new(side * (Bank + 151), LowerLawn - 3, -150));
        }
        return ground;
    }

    static StuffSet Shore(float side, Dice dice)
    {
        var shore = new StuffSet();
        for (var z = -30f; z < FarShore; z += dice.Range(2.2f, 3.4f))
        {
            // The towers stand here, from z = 0 to 9 and out to x = 17, right on the line of the
            // pebbles.
            if (z is > -2 and < Back + 2) continue;
            var at = new Vector3(side * (Bank + dice.Range(-0.3f, 0.8f)), z < 0 ? LowerLawn - 0.9f : UpperLawn - 2.2f, z);
            shore.Add(BigThings.Pebbles((int)MathF.Abs(z)), at, new(0, dice.Range(0f, 360f), 0), dice.Range(1, 1.5f));
        }
        for (var i = 0; i < 7; i++)
            shore.Add(BigThings.Pebbles(i), new(side * (Bank + 3 + i * 4.5f), LowerLawn, 1.4f), new(0, i * 70, 0), 2 - i % 3 * 0.3f);
        for (var i = 0; i < 70; i++)
        {
            var z = i % 2 == 0 ? dice.Range(4f, FarShore + 6) : dice.Range(-26f, -2f);
            var at = new Vector3(side * (Bank + 2.5f + dice.Unit() * dice.Range(0f, 26f)), z > 0 ? UpperLawn : LowerLawn, z);
            shore.Add(Plant(i), at, new(0, dice.Range(-40f, 40f), 0), dice.Range(0.9f, 1.35f));
        }
        for (var i = 0; i < 6; i++) shore.Add(BigThings.Bush(i), new(side * 54, i < 3 ? LowerLawn : UpperLawn, i * 14 - 34));
        return shore;
    }

    /// <summary>
    /// Of nine numbers, one gives a toadstool, four give flowers and four give grass. Nine is odd,
    /// so the even and odd numbers that Shore sends to different lawns both meet all three kinds.
    /// </summary>
    static StuffSet Plant(int number) =>
        (number % 9) switch { 0 => BigThings.Toadstool(), < 5 => BigThings.Flower(number), _ => BigThings.Grass(number) };

    static StuffSet FarBank(Dice dice)
    {
        var bank = new StuffSet();
        for (var i = 0; i < 12; i++)
            bank.Add(BigThings.Pebbles(i), new(i * 3 - 16.5f, UpperLawn - 2.2f, FarShore - dice.Range(0f, 1.5f)),
                new(0, i * 80, 0), dice.Range(1, 1.8f));
        for (var i = 0; i < 22; i++) bank.Add(Plant(i), new(i * 1.7f - 18, UpperLawn, FarShore + dice.Range(1.5f, 8)), scale: 1.3f);
        for (var i = 0; i < 9; i++) bank.Add(BigThings.Bush(i), new(i * 13 - 52, UpperLawn, FarShore + 17));
        return bank;
    }

    static StuffSet Lilies(Dice dice, Interval z, int count)
    {
        var lilies = new StuffSet();
        // The centre takes the place of the rim's first point, which cuts a notch into the pad.
        Vector2[] pad = [Vector2.Zero, .. Outline.Circle(1, 18)[1..]];
        for (var i = 0; i < count; i++)
        {
            // Spreads the pads evenly from x = -14 to 14, which needs a count of at least two.
            // Three heights, 0.02 apart, keep neighbouring pads out of one plane.
            var at = new Vector3(-14 + 28f * i / (count - 1), 0.04f + i % 3 * 0.02f, dice.Range(z.From, z.To));
            var lily = new StuffSet().Add(Stuff.Felt.Dyed(Moss.Toned(dice.Range(0.9f, 1.2f))), MeshKit.Extrude(pad, 0.08f, 0),
                angles: new(90, 0, 0));
            for (var petal = 0; petal < 7 && i % 3 == 0; petal++)
                lily.Egg(Stuff.Cotton.Dyed(Pink), Seats.PointAt(petal * 51, 0.3f, 0.25f), new(0.16f, 0.07f, 0.36f), new(-38, petal * 51, 0), 8);
            lilies.Add(lily, at, new(0, dice.Range(0f, 360f), 0), dice.Range(0.8f, 1.4f));
        }
        return lilies;
    }

    static void Beaver(Transform surface)
    {
        var at = new Vector3(0, ReservoirLevel, Back + 6);
        var raft = new StuffSet();
        // In C#, -1 % 2 is -1, so the logs beside the middle one shift opposite ways by 0.2, and
        // one is darker (0.88), the other lighter (1.12).
        for (var i = -2; i <= 2; i++)
            raft.Drum(Stuff.Wood.Dyed(Cocoa.Toned(1 + i % 2 * 0.12f)), new(i % 2 * 0.2f, 0.1f, i * 0.72f), 0.38f, 4.4f, new(0, 0, 90), 12);
        raft.Show("Raft", surface).Transform.Position = at;

        var beaver = Onlookers.Seat([new Seat(at + Vector3.UnitY * 0.45f, 3.9f)], Animal.Beaver).Members[0];
        var hard = Stuff.Plastic.Dyed(new(0.90f, 0.72f, 0.25f));
        beaver.Wear(new StuffSet().Egg(hard, default, new(0.74f, 0.62f, 0.74f)).Egg(hard, new(0, 0, 0.18f), new(0.9f, 0.08f, 1.02f))
            .Egg(hard, default, new(0.16f, 0.7f, 0.8f)));
        beaver.Seat.SetParent(surface);
    }

    /// <summary>Hangs leaves above all cameras, which dapple the light.</summary>
    static void Leaves(Stage stage, Dice dice)
    {
        var leaf = MeshKit.Extrude([new(0, 0), new(0.2f, 0.22f), new(0.22f, 0.5f), new(0, 1), new(-0.22f, 0.5f), new(-0.2f, 0.22f)],
            0.02f, 0);

        // These are the places of the shadows. The middle of the fight stays in the sun.
        foreach (var (x, z, turn) in ((float, float, float)[])
            [(-15, -4, 65), (-9, -6, 10), (15, -3, -75), (11, -6, -20), (14, 9, -125), (-13, 12, 130)])
        {
            // Steps back from the shadow towards the sun set in Dam.Glade. At elevation 52 a
            // height of 26 throws the shadow 26 / tan 52 = 20.3 away, which azimuth 38 splits into
            // 12.5 along x and 16 along z. If the sun or the height changes, these offsets must
            // follow.
            var home = new Vector3(x - 12.5f, 26, z - 16);
            var sprig = new StuffSet().Rod(Stuff.Wood, 0.04f, default, Seats.PointAt(turn, 5));
            for (var i = 0; i <= 12; i++)
            {
                // Leaves alternate between the two sides, and the last one points straight on at
                // the twig's tip.
                var aside = i == 12 ? 0 : (i % 2 * 2 - 1) * dice.Range(40f, 70f);
                sprig.Add(new StuffSet().Add(Stuff.Felt, leaf), Seats.PointAt(turn, 0.6f + i * 0.37f), new(90, turn + aside, 0),
                    dice.Range(1, 1.35f));
            }
            stage.Show("Leaves", home, () => sprig).Animated((twig, time) =>
                twig.Position = home + new Vector3(MathF.Sin(time * 0.6f + home.X), 0, MathF.Sin(time * 0.43f + home.Z)) * 0.35f);
        }
    }
}
