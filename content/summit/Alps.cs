/*
 * Fills the view round and below the cars with scenery. Build runs inside VisualOnly and lays the
 * valley floor, then the stations on their pillow stacks, the peaks, the village and two sets of
 * clouds. One Dice goes through these steps in turn, so an extra draw in one of them changes what
 * the later ones get. Helpers such as Pillow, Peak and Fir make shapes round their own origin, and
 * their callers place, turn and scale them.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The scenery below the cars: pillows that stand on end under caps of cotton wool, and a quilted valley with a tiny village.
/// </summary>
static class Alps
{
    const float Valley = Summit.Valley;

    static Stuff Snow => Stuff.Cotton.Dyed(new(0.92f, 0.86f, 0.88f)).Scaled(2.5f).Glowing(0.2f);

    public static void Build(Stage stage) => stage.VisualOnly(() =>
    {
        var dice = new Dice(12);
        var quilt = Stuff.Canvas.Dyed(new(0.48f, 0.58f, 0.81f)).Scaled(4).Printed(Print.Gingham(new(0.44f, 0.54f, 0.78f), 9));
        new StuffSet().Add(quilt, MeshKit.Box(900, 2, 900, 0), new(0, Valley - 1, 0), new(0, 30, 0)).Show("Valley", castsShadows: false);
        stage.Mirror(way =>
        {
            var platform = Ropeway.Station(stage, way);
            Stack(platform - Vector3.UnitY * 0.8f, dice).Show("Pillows", castsShadows: false);
            if (way > 0) Yeti.Stand(stage, platform + new Vector3(11.4f, -4.2f, 7.6f));
        });
        Range(dice);
        Village(dice).Show("Village", castsShadows: false);
        for (var i = 0; i < 9; i++) Cloud(stage, i, dice);
        // As i runs from 0 to 9, i * 7 % 10 takes each digit once, so the ten clouds get ten
        // different depths in a mixed order: 12, 47, 32, 17 and so on.
        for (var i = 0; i < 10; i++) Cloud(stage, new Vector3(-54 + i * 12, dice.Range(-6f, -2f), 12 + i * 7 % 10 * 5), dice, size: 2.6f);
    });

    /// <summary>A house 3 m wide with snow on its roof and light in its windows.</summary>
    public static StuffSet Chalet(int number)
    {
        var house = new StuffSet().Add(BigThings.Painted(InTurn(number)),
            MeshKit.Extrude([new(-1.5f, 0), new(1.5f, 0), new(1.5f, 2), new(0, 3.3f), new(-1.5f, 2)], 3, 0));
        foreach (var x in (float[])[-1, 1])
        {
            // A roof side rises 1.3 over 1.5, about 41 degrees, so the snow lies along it. The lit
            // box is 0.06 longer than the house is deep and pokes out at both gables, so one box
            // makes two windows.
            house.Box(Stuff.Cotton, new(x * 0.95f, 2.75f, 0), new(2.7f, 0.5f, 3.7f), new(0, 0, -x * 41))
                .Add(Stuff.Paper.Dyed(Butter).Glowing(1.8f), MeshKit.Box(0.6f, 0.7f, 3.06f, 0), new(x * 0.7f, 1.3f, 0));
        }
        return house;
    }

    static Stuff Ticking(int number)
    {
        var cloth = Stuff.Canvas.Scaled(4);
        return (number % 5) switch
        {
            0 => cloth.Dyed(Slate).Printed(Print.Stripes(Slate.Toned(1.15f), 2.4f)),
            1 => cloth.Dyed(new(0.47f, 0.49f, 0.71f)).Printed(Print.Dots(new(0.53f, 0.55f, 0.76f), 3)),
            2 => cloth.Dyed(new(0.44f, 0.50f, 0.74f)).Printed(Print.Gingham(new(0.50f, 0.57f, 0.79f), 3)),
            3 => cloth.Dyed(new(0.36f, 0.52f, 0.66f)).Printed(Print.Dots(new(0.46f, 0.61f, 0.73f), 3)),
            _ => cloth.Dyed(new(0.46f, 0.58f, 0.78f)).Printed(Print.Stripes(new(0.53f, 0.65f, 0.83f), 2.4f, slant: 90)),
        };
    }

    /// <summary>A square pillow that lies flat: plump in the middle, and pinched at its seams and corners.</summary>
    static Mesh Pillow(float half, float plump)
    {
        const int steps = 14;
        var cloth = new MeshBuilder();
        // Negating x and y together turns the upper face half round the z axis, so the same order
        // of corners in Quad faces outwards on the lower face too.
        foreach (var face in (float[])[1, -1])
        {
            for (var row = 0; row <= steps; row++)
            {
                for (var column = 0; column <= steps; column++)
                {
                    float u = MathF.Cos(MathF.PI * column / steps) * face, v = MathF.Cos(MathF.PI * row / steps);
                    // The fill is 1 in the middle and 0 at the seams. The low power keeps the
                    // pillow full until near the edge: at u = 0.9, v = 0 it is still about 0.51.
                    // Max guards Pow against a negative base, which would give NaN.
                    var fill = MathF.Pow(Math.Max((1 - u * u) * (1 - v * v), 0), 0.4f);
                    // The middle of a seam is drawn in to 0.88 of half while the corners keep the
                    // full length, so the corners stick out.
                    var made = cloth.Vertex(new(u * (0.88f + 0.12f * v * v) * half, fill * plump * face, v * (0.88f + 0.12f * u * u) * half), default);
                    // A row holds steps + 1 vertices, so made - steps - 1 is the neighbour in the
                    // row before. Skipping the first row and column also keeps the second face
                    // from joining on to the first.
                    if (row > 0 && column > 0) cloth.Quad(made - steps - 2, made - 1, made, made - steps - 1);
                }
            }
        }
        var pillow = cloth.Build("Pillow");
        pillow.RecalculateNormals();
        return pillow;
    }

    static StuffSet Stack(Vector3 top, Dice dice)
    {
        const float thick = 5.6f;
        var stack = new StuffSet();
        // Starting at 24.9 under the upper station this gives 7 pillows, and at 12.9 under the
        // lower one 5. They are 7.4 thick but 5.6 apart, so they sink into each other.
        for (var i = 0; top.Y - i * thick > Valley - 1; i++)
        {
            var half = 9.5f + i * 1.3f;
            var at = top + new Vector3(MathF.Sign(top.X) * (2.6f + i * 0.8f), -3 - i * thick, 0);
            stack.Add(Ticking(i + (int)top.Y), Pillow(half, 3.7f), at, new(0, dice.Range(-12f, 12f), 0));
            for (var tuft = 0; tuft < 12; tuft++)
                stack.Egg(Snow, at + Seats.PointAt(dice.Range(0f, 360f), half * 0.74f, 2.2f), new Vector3(2, 1, 2) * dice.Range(0.7f, 1.2f), sides: 10);
        }
        return stack;
    }

    /// <summary>Places two rings of peaks. The lower ones are near, and none stands where a car could fall.</summary>
    static void Range(Dice dice)
    {
        // Y is the height of a peak above the valley, not a position.
        Vector3[] near = [new(-21, 19, 31), new(9, 15, 40), new(32, 19, 30), new(-46, 26, 36), new(58, 22, 12), new(-12, 24, 62), new(30, 26, 66)];
        // The query runs lazily inside the loop, so a far peak's own draws come just before those
        // for its facing and snow. Calling ToArray here would reorder the draws and change the
        // scenery.
        var far = Enumerable.Range(0, 15).Select(i => Seats.PointAt(i * 24 + dice.Range(-6f, 6f), dice.Range(82f, 115f), dice.Range(30f, 46f)));
        foreach (var (number, peak) in near.Concat(far).Index())
        {
            // This is the direction from the middle out to the peak, which turns a broad side of
            // the pillow towards the cars, give or take 25 degrees.
            var facing = MathF.Atan2(peak.X, peak.Z) * Maths.ToDegrees + dice.Range(-25f, 25f);
            new StuffSet().Add(Peak(number, dice), peak with { Y = Valley }, new(0, facing, 0), peak.Y / 20).Show("Peak", castsShadows: false);
            if (number < near.Length) Plume(peak with { Y = Valley + peak.Y * 0.97f }, peak.Y / 20);
        }
    }

    /// <summary>Adds snow that the wind blows off a peak.</summary>
    static void Plume(Vector3 top, float size)
    {
        var crest = new GameObject("Plume");
        crest.Transform.SetPose(top, Maths.FromEuler(-8, 90, 0));
        crest.Add<ParticleSystem>(snow =>
        {
            snow.SharedMaterial = ParticleMaterials.Dot;
            snow.Colour = new(1, 0.95f, 0.95f);
            snow.Shape = EmissionShape.Cone(9, size);
            snow.Prewarm = true;
            snow.Rate = 50;
            snow.Speed = (3, 7);
            snow.Size = (size * 0.1f, size * 0.35f);
            snow.Lifetime = (1.5f, 3);
            snow.SizeOverLife = new Curve(new(0, 0.4f), new(0.5f, 1), new(1, 0));
        });
    }

    /// <summary>A pillow on its corner, half sunk into the quilt, 20 m high.</summary>
    static StuffSet Peak(int number, Dice dice)
    {
        // The turn about y must come before the tilt, hence two nested sets. It brings a corner to
        // 14 * 1.41, about 20, above the centre, and Range divides by that 20 to scale a peak.
        var upright = new StuffSet().Add(Ticking(number), Pillow(14, 6.5f), angles: new(0, 45, 0));
        var peak = new StuffSet().Add(upright, angles: new(-90, 0, 0)).Egg(Snow, new(0, 18, 0), new(1.7f, 2.4f, 1.7f), sides: 10);
        for (var tier = 1; tier <= 3; tier++)
        {
            for (var i = 0; i < 4 + tier * 3; i++)
            {
                // The rings have 7, 10 and 13 balls at heights 16.3, 14.6 and 12.9. They are
                // stretched along x because the standing pillow is thin along z.
                var at = Seats.PointAt(360f * i / (4 + tier * 3), tier) * new Vector3(1.25f, 0, 1) + Vector3.UnitY * (18 - tier * 1.7f);
                peak.Ball(Snow, at + Vector3.UnitY * dice.Range(-0.6f, 0.4f), dice.Range(1.3f, 1.9f), 14);
            }
        }
        return peak;
    }

    static StuffSet Village(Dice dice)
    {
        var village = new StuffSet().Drum(Stuff.China.Dyed(Sky).Scaled(3), new(3, Valley, 19), 6.5f, 0.3f, sides: 32);
        for (var i = 0; i < 26; i++)
            village.Egg(Snow, new Vector3(3, Valley, 19) + Seats.PointAt(i * 360f / 26, 6.8f), new(1.1f, 0.5f, 1.1f), sides: 8);
        for (var i = 0; i < 110; i++)
        {
            var at = new Vector3(dice.Range(-42f, 42f), Valley, dice.Range(-26f, 58f));
            // Keeps the disc and its ring of snow free. A place too near is dropped, not drawn
            // again, so fewer than 110 things may stand.
            if (Vector3.Distance(at, new(3, Valley, 19)) < 9) continue;
            if (i % 5 == 0) village.Add(Chalet(i / 5), at, new(0, dice.Range(-50f, 50f), 0), 0.7f);
            else if (i % 5 == 1) village.Egg(Snow, at, new Vector3(4, 1.1f, 3) * dice.Range(0.6f, 1.2f), sides: 12);
            else village.Add(Fir(dice), at, scale: dice.Range(0.7f, 1.25f));
        }
        return village;
    }

    static StuffSet Fir(Dice dice)
    {
        var fir = new StuffSet();
        var felt = Stuff.Cotton.Dyed(Pine.Toned(dice.Range(0.95f, 1.3f)));
        for (var i = 0; i < 3; i++) fir.Add(i < 2 ? felt : Snow, MeshKit.Cone(1.3f - i * 0.38f, 0, 1.8f - i * 0.3f, 0, 8), new(0, 0.9f + i * 0.95f, 0));
        return fir;
    }

    /// <summary>Adds a cloud that drifts to and fro below the cars, where falling bruisers pass it.</summary>
    static void Cloud(Stage stage, int number, Dice dice) =>
        Cloud(stage, new Vector3(-22 + number * 5.5f, dice.Range(3f, 9f), number % 3 * 11 - 4 + dice.Range(-3f, 3f)), dice, size: 1);

    static void Cloud(Stage stage, Vector3 home, Dice dice, float size)
    {
        var puffs = new StuffSet();
        for (var i = -2; i <= 2; i++)
            puffs.Ball(Stuff.Cotton.Glowing(0.2f), new(i * 0.8f, 0, dice.Range(-0.4f, 0.4f)), dice.Range(1, 1.25f) - Math.Abs(i) * 0.25f, 12);
        // The position comes from home and the time, not from the last frame, so a cloud stays
        // within 4 of home. The share of home.X in the phase keeps clouds from moving in step.
        stage.Show("Cloud", home, () => puffs).Scaled(size).Shadowless()
            .Animated((cloud, time) => cloud.Position = home + Vector3.UnitX * (4 * MathF.Sin(time * 0.07f + home.X * 0.4f)));
    }
}
