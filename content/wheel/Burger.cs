/*
 * Builds one carriage's geometry round a pivot at the origin, and lets seeds fall from it as its
 * dwell percentage grows. Build lays down the buns, patty, lettuce and sticks, then leaves
 * Garnish, with the sesame from Seeds, to a visual-only step. ShedSeeds is a separate call that
 * needs a BurgerDwell, so the caller makes it once that component exists. Dome and Seeds work out
 * the same curve independently and must change together.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The shape of a carriage, below its pivot: a bun for a roof, a patty for a floor, and lettuce at both ends.</summary>
static class Burger
{
    /// <summary>
    /// Long and Deep are half extents, so the patty measures 3 by 2.6. Heights count from the pivot
    /// at y = 0, which puts the walking surface 2.5 below it.
    /// </summary>
    const float Floor = -2.5f, Long = 1.5f, Deep = 1.3f, Eaves = -0.42f, Crown = 0.95f, RoofDeep = 1.02f;

    static Stuff Bun => Stuff.Dough.Dyed(new(0.84f, 0.58f, 0.28f)).Scaled(1.6f);

    public static void Build(Piece burger, int number)
    {
        burger.Block("Patty", Long, (Floor - 0.42f, Floor), Deep, Stuff.Sand.Dyed(Walnut)).Walkable().Target(false);
        burger.Block("Bottom bun", Long, (Floor - 0.95f, Floor - 0.42f), Deep, Bun).Target(false);
        burger.Shape("Top bun", new(0, Eaves, 0), Dome, Bun).Target(false);
        burger.Mirror(end =>
        {
            // For end = -1 the x range runs from -1.3 to -1.5, so Block has to accept the larger
            // value first.
            burger.Block("Lettuce", (end * (Long - 0.2f), end * Long), (Floor, Floor + 0.5f), Deep, Stuff.Felt).Target(false).Unseen();
            burger.Mirror(side =>
                burger.Rod("Cocktail stick", new(end * 1.38f, Floor, side * 0.5f), new(end * 1.25f, Eaves + 0.1f, side * 0.4f),
                0.055f, Stuff.Wood.Dyed(Cream)));
        });
        burger.VisualOnly(() => Garnish(burger, number));
    }

    /// <summary>Lets a carriage shed sesame seeds, the more the nearer it is to falling.</summary>
    public static void ShedSeeds(Piece burger, BurgerDwell dwell)
    {
        var eaves = burger.Group("Falling seeds", new(0, Eaves, 0));
        var seeds = eaves.Add<ParticleSystem>(static system =>
        {
            system.SharedMaterial = ParticleMaterials.Dot;
            system.Colour = new(1, 0.95f, 0.8f);
            system.Rate = 0;
            system.Speed = 0;
            system.Shape = EmissionShape.Box(new(3, 0.2f, 2.6f));
            system.Gravity = 0.3f;
            system.Lifetime = 1.1f;
            system.Size = (0.1f, 0.17f);
        });
        // With a threshold of 0.4, a dwell of 0.7 gives 0.3 * 130 = 39; below the threshold
        // Math.Max holds the rate at 0.
        eaves.Animated((_, _) => seeds.Rate = dwell.Broken ? 0 : Math.Max(dwell.Percentage - dwell._percentageBerforeStartCreaking, 0) * 130);
    }

    static Mesh Dome()
    {
        // The first two points close the flat underside. The other seven climb in steps of 15
        // degrees from (1, 0.14) to (0, 1), and Math.Max stops the last cosine from rounding to
        // just below zero.
        Vector2[] profile =
        [
            new(0, 0), new(0.9f, 0),
            .. Enumerable.Range(0, 7).Select(static i => MathF.SinCos(i * MathF.PI / 12))
                .Select(static way => new Vector2(Math.Max(way.Cos, 0), 0.14f + 0.86f * way.Sin)),
        ];
        return MeshKit.Merge("Bun", new MeshPart(MeshKit.Lathe(profile, 24)) { Scale = new(Long + 0.15f, Crown, RoofDeep) });
    }

    static void Garnish(Piece burger, int number)
    {
        burger.Show("Seeds", default, () => Seeds(number)).Shadowless();
        var cheese = Stuff.Plastic.Dyed(new(0.88f, 0.78f, 0.3f));
        // Turned by 45 degrees, a half side of 0.92 reaches 1.3 along the axes, which is Deep.
        // That is why the hanging corners below start at the patty's edge.
        burger.Block("Cheese", 0.92f, (Floor - 0.1f, Floor + 0.012f), 0.92f, cheese).Turned(0, 45, 0);
        burger.Mirror(side =>
        {
            burger.Extrusion("Cheese corner", new(0, Floor - 0.03f, side * (Deep + 0.01f)),
                Outline.Rounded([new(-0.5f, 0.01f), new(0, -0.45f), new(0.5f, 0.01f)], 0.08f), 0.07f, cheese);
            burger.Cylinder("Tomato", new(side * 0.72f, Floor - 0.5f, -0.68f), 0.7f, 0.14f, Stuff.Plastic.Dyed(Cherry));
            for (var i = 0; i < 5; i++)
            {
                var leaf = Stuff.Felt.Dyed(Moss.Toned(i % 2 == 0 ? 1.3f : 1.1f));
                burger.Egg("Leaf", new(side * (Long - 0.08f), Floor + 0.17f, (i - 2) * 0.5f), new(0.17f, 0.38f, 0.36f), leaf)
                    .Turned(0, i % 2 == 0 ? 22 : -22, side * -14);
            }
        });
        burger.Rod("Pin", new(0, 0, -1.1f), new(0, 0, 1.1f), 0.1f, Stuff.Wood.Dyed(Cream));
        burger.Rod("Pick", new(0, 0.4f, 0), new(0, 1.35f, 0), 0.035f, Stuff.Wood.Dyed(Cream));
        burger.Extrusion("Flag", new(0, 1.12f, 0), [new(0, -0.22f), new(0.7f, 0), new(0, 0.22f)], 0.03f,
            Stuff.Plastic.Dyed(InTurn(number)));
    }

    static StuffSet Seeds(int number)
    {
        var seeds = new StuffSet();
        var dice = new Dice(number);
        for (var i = 0; i < 22; i++)
        {
            // Steps of 2.4 radians wind the seeds into a spiral, and the square root spaces them
            // evenly over the area. The angle from the crown ends near 76 degrees, short of the
            // rim.
            var (round, up) = (MathF.SinCos(i * 2.4f), MathF.SinCos(0.3f + MathF.Sqrt(i / 22f) * 1.05f));
            // Repeats Dome's 0.14 + 0.86 profile and its scale; if the two differ, seeds float or
            // sink in.
            var at = new Vector3(round.Cos * up.Sin * (Long + 0.15f), Eaves + Crown * (0.14f + 0.86f * up.Cos),
                round.Sin * up.Sin * RoofDeep);
            seeds.Egg(Stuff.Dough.Dyed(White).Scaled(1.6f), at, new(0.1f, 0.045f, 0.055f), new(0, dice.Range(0f, 180f), 0), sides: 8);
        }
        return seeds;
    }
}
