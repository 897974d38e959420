/*
 * Sets the scene round the wheel and keeps its small parts moving. Build fills the pool, walls it
 * in and seats the onlookers, then does the rest in a visual-only step, which hands the water and
 * weather on to Pool. Strings hangs the bulbs and calls Gleam and Pennant for their reflections
 * and flags. Ducks, ripples, gleams and pennants are moved by callbacks that keep what they need
 * in captured variables, so the class itself holds no changing state.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The paddling pool and the lawn round it: strings of bulbs, a sign, a ticket booth with its queue, and the hose.</summary>
static class Fairground
{
    /// <summary>The height of the lawn and of the pool's floor.</summary>
    public const float Bottom = -5.6f;

    const float PoolRadius = 19, Tube = 0.75f;

    /// <summary>
    /// The pool's centre lies on the lawn's level, 5 behind the wheel's middle along z; the water,
    /// wall, rings and floor are all placed from it.
    /// </summary>
    static readonly Vector3 PoolMiddle = new(0, Bottom, -5);

    public static void Build(Stage stage, Weather weather)
    {
        var water = Water.Fill("Pool water", PoolMiddle with { Y = BigWheel.Surface }, new(2 * PoolRadius, 8, 2 * PoolRadius),
            WaterLook.Paddling,
            round: true);
        // The wall keeps floating things inside, and is too thin to stand on.
        stage.Ring(16, PoolMiddle, PoolRadius - Tube, (at, _) =>
            stage.Block("Pool wall", at, new(7.4f, 3.5f, 0.04f), Stuff.Rubber).Ungrabbable().Unseen());
        // Five seats 7.5 apart, from x = -14 to 16. The squared term bends the row towards the
        // pool: seats 1 and 2 are farthest back at z = 24.8, and seat 4 comes forward to 20.6.
        stage.Onlookers(Enumerable.Range(0, 5)
            .Select(static i => new Seat(new(-14 + i * 7.5f, Bottom, 25 - (i - 1.5f) * (i - 1.5f) * 0.7f), 7.5f)),
            Animal.Hippo, Animal.Giraffe, Animal.Penguin, Animal.Bear, Animal.Elephant);
        stage.VisualOnly(() =>
        {
            Backdrops.Garden(Bottom, clear: 31);
            Pool(stage, water, weather);
            Floodlight(stage, from: new(-9, 27, -30), to: new(0, 0, -6));
            stage.Mirror(side => Strings(stage, side));
            Sign(stage, new(15, 4.6f, 3.5f));
            Booth(stage.Group("Ticket booth", new(-22, Bottom, 15.5f), new(0, -28, 0)));
            stage.Tube("Hose", 0.42f, Stuff.Rubber.Dyed(Pine), new(13, BigWheel.Surface - 0.2f, 5), new(14.4f, -0.9f, 6.6f),
                new(17, -1.8f, 8.6f),
                new(20, Bottom + 0.4f, 10), new(26, Bottom + 0.4f, 6), new(30, Bottom + 0.4f, 13), new(24, Bottom + 0.4f, 19),
                    new(34, Bottom + 0.4f, 40));
        });
    }

    /// <summary>Adds a floodlight. It casts no shadows, which would double the cost of drawing the many moving parts.</summary>
    static void Floodlight(Stage stage, Vector3 from, Vector3 to)
    {
        var reach = Vector3.Distance(from, to);
        stage.Group("Floodlight", from).Add<Light>(lamp =>
        {
            lamp.Kind = LightKind.Spot;
            lamp.Colour = new Colour(1, 0.92f, 0.76f);
            lamp.SpotAngle = 50;
            lamp.Range = reach * 4;
            // Growing with the square of the distance offsets a light's inverse-square falloff, so
            // the lamp can be moved without dimming its target. Here reach is about 37.
            lamp.Intensity = 1.7f * reach * reach;
        }).Transform.LookAt(to);
    }

    static void Pool(Stage stage, Liquid water, Weather weather)
    {
        // The rings are 1.3 apart but 1.5 thick, so they overlap and leave no gap between them.
        for (var i = 0; i < 3; i++)
        {
            var skin = Stuff.Plastic.Dyed(i == 1 ? White : Slate).Scaled(3);
            stage.Shape("Pool ring", PoolMiddle + Vector3.UnitY * (0.6f + i * 1.3f), static () => MeshKit.Ring(PoolRadius, Tube, 72), skin)
                .Shadowless();
        }
        var stars = Print.Shape(Outline.Star(5, 0.3f, 0.15f), White).Repeated(4);
        stage.Cylinder("Pool floor", PoolMiddle, PoolRadius, 0.1f, Stuff.Rubber.Dyed(Sky).Scaled(3).Printed(stars)).Shadowless();
        foreach (var (x, z, turn) in ((float, float, float)[])[(-14.6f, -5, 60), (14, -11, -130)])
        {
            // Using x as a phase keeps the ducks from rocking in step. They tilt up to 5 degrees
            // and turn up to 25 to either side of their heading.
            stage.Show("Duck", new(x, BigWheel.Surface - 0.3f, z), BigThings.Duck).Scaled(0.5f)
                .Animated((duck, time) =>
                duck.LocalEulerAngles = new Vector3(MathF.Sin(time * 1.3f + x) * 5, turn + MathF.Sin(time * 0.3f) * 25, 0));
        }

        // Relies on the water having a child named Surface with a renderer and a material;
        // renaming it breaks the ripples.
        var surface = water.Transform.Find("Surface")!.Get<MeshRenderer>()!.SharedMaterial!;
        // Adds up the movement frame by frame, so a change of wind alters the speed of the ripples
        // without making them jump.
        var drift = Vector2.Zero;
        Property waves = "_MainTex";
        // An empty group that serves only to get a callback per frame.
        stage.Group("Ripples")
            .Animated((_, _) => surface.SetTextureOffset(waves, drift -= new Vector2(weather.Pull.X, weather.Pull.Z) * (Clock.Delta * 0.02f)));
    }

    /// <summary>Puts poles in the water beside the pier, with bulbs and bunting between them.</summary>
    static void Strings(Stage stage, float side)
    {
        // The last top has x = 0 and is shared by both sides, so the loop below raises its pole
        // for the negative side alone. The strings of both sides still end there.
        Vector3[] tops = [new(side * 13, 3.4f, -10.5f), new(side * 12.6f, 4.6f, -2.5f), new(side * 10.5f, 5.4f, 6.5f), new(0, 6.4f, 11)];
        foreach (var top in side < 0 ? tops : tops[..^1])
        {
            stage.Rod("Pole", top with { Y = Bottom }, top, 0.15f, Stuff.Plastic.Dyed(White)
                .Printed(Print.Stripes(Coral, 0.3f, slant: 55)));
            stage.Ribbon(top + Vector3.UnitY * 0.1f, Butter, length: 2.2f);
        }
        // Zip stops at the shorter list, so four tops give three strings.
        foreach (var (from, to) in tops.Zip(tops[1..]))
        {
            // A parabola that is zero at both poles and sags 1.1 in the middle, since 4.4 * 0.5 *
            // 0.5 = 1.1.
            Vector3 Along(float share) => Vector3.Lerp(from, to, share) - Vector3.UnitY * (4.4f * share * (1 - share));
            stage.Tube("String", 0.03f, Stuff.Rubber.Dyed(Ink), [.. Enumerable.Range(0, 5).Select(i => Along(i / 4f))]).Shadowless();
            for (var i = 0; i < 5; i++)
            {
                // Bulbs hang at shares 0.1, 0.3 and so on to 0.9. Pennants take 0.2 to 0.8 between
                // them, and i = 0 is skipped because it would be at the pole.
                var at = Along((i + 0.5f) / 5);
                var dye = (i % 3) switch { 0 => Bulbs.Lit.Dye, 1 => new Colour(1, 0.6f, 0.6f), _ => new(0.6f, 0.95f, 0.8f) };
                Bulbs.One(stage, at - Vector3.UnitY * 0.2f, 0.2f, dye);
                Gleam(stage, at, dye);
                if (i > 0) Pennant(stage, Along(i / 5f), to - from, i);
            }
        }
    }

    /// <summary>Adds the reflection of a bulb on the water: three trembling dashes.</summary>
    static void Gleam(Stage stage, Vector3 bulb, Colour dye)
    {
        // The width swings between 0.7 and 1.3, with the bulb's z as a phase so that neighbouring
        // gleams differ.
        var gleam = stage.Group("Gleam", new(bulb.X, BigWheel.Surface + 0.02f, bulb.Z - 1.2f)).Animated((light, time) =>
            light.LocalScale = new Vector3(1 + 0.3f * MathF.Sin(time * 3 + bulb.Z * 2), 1, 1));
        for (var i = 0; i < 3; i++)
            gleam.Egg("Dash", new(i % 2 * 0.08f, 0, i * -0.36f), new(0.3f - i * 0.08f, 0.01f, 0.09f), Bulbs.Lit.Dyed(dye).Glowing(0.9f))
                .Shadowless();
    }

    /// <summary>Hangs a pennant that swings about its string, as far as the wind blows across that.</summary>
    static void Pennant(Stage stage, Vector3 at, Vector3 along, int number)
    {
        // Dropping the height lets a pennant hang plumb from a sloping string. The string must
        // have some horizontal length, or there is no direction to turn to.
        var rest = Maths.FromTo(Vector3.UnitX, along with { Y = 0 });
        var across = Vector3.Transform(Vector3.UnitZ, rest);
        stage.Group("Pennant", at).Animated((flag, time) =>
        {
            var wind = WindZone.At(at);
            // Only wind across the string pushes the flag: 5 gives 35 degrees, and from about 11.4
            // on the push stays at 80. The flutter on top grows with the whole wind, up to 16
            // degrees.
            var swing = Math.Clamp(Vector3.Dot(wind, across) * -7, -80, 80) + MathF.Sin(time * 9 + at.Z * 3) * Math.Min(3 + wind.Length(),
                16);
            flag.LocalRotation = rest * Maths.FromEuler(swing, 0, 0);
        }).Extrusion("Paper", default, [new(-0.4f, 0), new(0, -0.9f), new(0.4f, 0)], 0.02f, Stuff.Paper.Dyed(InTurn(number))).Shadowless();
    }

    /// <summary>Adds the sign. The materials of its renderer are the board, the inner bulbs and the outer ones, in this order.</summary>
    static void Sign(Stage stage, Vector3 at)
    {
        var burger = Print.Picture("Burger", static face => face.Oval(new(0, 0.12f), new(0.52f, 0.4f), Honey)
            .Box(new(0, -0.36f), new(1, 0.22f), Honey, 0.1f).Box(new(0, -0.17f), new(1.1f, 0.22f), Walnut, 0.1f)
            .Line([new(-0.55f, -0.02f), new(-0.28f, 0.04f), new(0, -0.04f), new(0.28f, 0.04f), new(0.55f, -0.02f)], 0.11f, Moss)
            .Disc(new(-0.2f, 0.28f), 0.035f, White).Disc(new(0.04f, 0.38f), 0.035f, White).Disc(new(0.22f, 0.25f), 0.035f, White));
        stage.Rod("Post", at with { Y = Bottom }, at, 0.2f, Stuff.Wood.Dyed(White));
        var sign = stage.Group("Sign", at - Vector3.UnitZ * 0.3f, new(-90, 22, 0));
        // The order of the board and the two rings below settles the order of the materials, so a
        // part with another material must not go in between.
        sign.Cylinder("Board", default, 2.1f, 0.2f, Stuff.Tin.Dyed(Navy).Printed(burger.On(Faces.Top)).Glowing(0.5f));
        sign.Ring(14, new(0, 0.22f, 0), 1.6f, (place, _) => sign.Ball("Bulb", place, 0.12f, Bulbs.Lit.Dyed(Pink).Glowing(1.9f)));
        sign.Ring(18, new(0, 0.22f, 0), 1.98f, (place, _) => sign.Ball("Bulb", place, 0.16f, Bulbs.Lit));
        sign.Renderer();
        sign.With<ParticleSystem>(Bulbs.Sparks)
            .Add<SignBulbBreaker>(static rings => (rings.brokenMaterial, rings.bulbBreakAudioData) = (Bulbs.BurntOut, Bulbs.Pop));
    }

    static void Booth(Piece booth)
    {
        var stripes = Stuff.Cardboard.Dyed(White).Scaled(2).Printed(Print.Stripes(Coral, 0.7f).On(Faces.Sides));
        booth.Block("Walls", default, new(6.4f, 10, 5), stripes);
        booth.Cylinder("Roof", new(0, 10, 0), 5, 3.2f, Stuff.Felt.Dyed(Teal).Scaled(2), top: 0.2f);
        booth.Ball("Knob", new(0, 13.5f, 0), 0.55f, Bulbs.Lit);
        booth.Block("Counter", 2.7f, (5.2f, 5.6f), (-3.4f, -2.4f), Stuff.Wood.Dyed(Butter).Scaled(2));
        // Starts at the height of the counter's top and stands 0.1 out from the front wall at z =
        // -2.5.
        var window = booth.Block("Window", 2.2f, (5.6f, 9), (-2.6f, -2.4f), Stuff.Paper.Dyed(Butter).Glowing(1.1f)
            .Printed(Print.Picture("Ticket", static sheet => sheet.Box(default, new(1.5f, 0.8f), Coral, 0.1f)
                .Fill(Outline.Star(5, 0.28f, 0.13f), Cream)).On(Faces.Front)));
        // Gives the window a material of its own, so that a change to its light does not reach
        // other parts with the same paper.
        window.Renderer().SharedMaterial = new Material(window.Renderer().SharedMaterial!);
        booth.Add<WheelLight>(light => light.wheelLight = window.Object);
    }
}
