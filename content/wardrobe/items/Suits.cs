/*
 * Builds animal bodies and feet. Most bodies start from Suit, which covers the torso and sleeves
 * and may add a belly patch, and then add markings or limbs on top. Feet are separate recipes that
 * cover the legs below a height and add toes; both bird and frog feet go through Toes.
 */
using static KZ.Content.CubBone;
using static KZ.Content.Felt;
using static KZ.Content.Patterns;

namespace KZ.Content;

/// <summary>Recipes for animals' bodies, from the neck to the toes.</summary>
static class Suits
{
    public static void Furry(Tailor t) => t.Suit(0.19f, 0.2f)
        .Dots(Wood, Torso, OverLift, 0.026f, new(0, 0.6f, 0.33f), new(0, 0.49f, 0.35f));

    /// <summary>
    /// Suit gets a width of 0, so it adds no patch, and the stripes take that place at the same
    /// OverLift. The cuts come in pairs 0.025 apart, which makes thin lines between broad bands.
    /// </summary>
    public static void Scaly(Tailor t) => t.Suit(0, 0)
        .Stripes(Trim, Brass, Torso.Inside(Oval(0, 0.54f, 0.2f, 0.25f)), OverLift, static at => at.Y, 0.41f, 0.435f, 0.52f, 0.545f, 0.63f,
            0.655f);

    public static void Spotted(Tailor t) => t.Suit(0.13f, 0.16f).Dots(Trim, Torso, TopLift - 0.004f, 0.055f,
        new(0.24f, 0.43f, 0.27f), new(-0.25f, 0.48f, 0.26f), new(0.18f, 0.7f, 0.24f), new(-0.14f, 0.73f, 0.25f), new(0.15f, 0.68f, -0.25f),
        new(-0.14f, 0.62f, -0.28f), new(0.24f, 0.45f, -0.23f), new(-0.24f, 0.38f, -0.2f));

    public static void Feathered(Tailor t)
    {
        t.Suit(0.19f, 0.2f);
        // The first feather hangs on the upper arm and the other two on the forearm, so they bend
        // with the elbow. Their roll goes 30, 10, -10 degrees.
        for (var i = 0; i < 3; i++)
            t.On(i == 0 ? LeftArm : LeftForarm).Both.Egg(i == 1 ? Trim : Fur, new(0.43f + i * 0.055f, 0.78f - i * 0.06f, -0.07f),
                new(0.16f, 0.055f, 0.045f), new(0, 20, 30 - i * 20));
    }

    public static void Finned(Tailor t) => t.Suit(0.235f, 0.29f)
        .On(LeftForarm).Both.Spike(Fur, new(0.43f, 0.66f, -0.04f), new(0.76f, 0.5f, -0.1f), 0.125f, 0.06f);

    public static void Legwarmers(Tailor t) => t.Wear(Fur, Legs.Above(0.135f), BottomLift);

    public static void Paws(Tailor t)
    {
        t.Wear(Fur, Legs.Below(0.15f), ShoeLift);
        // The i * i term sets the outer claws 0.025 behind the middle one.
        for (var i = -1; i <= 1; i++)
            t.On(LeftBoot).Both.Spike(Trim, new(0.155f + i * 0.07f, 0.05f, 0.21f - i * i * 0.025f),
                new(0.155f + i * 0.09f, 0.035f, 0.31f - i * i * 0.025f), 0.036f, 0.034f);
    }

    public static void BirdFeet(Tailor t) => t.Toes(Brass.Dyeable);
    public static void FrogFeet(Tailor t) => t.Toes(Fur);

    static void Toes(this Tailor t, Felt felt)
    {
        t.Wear(felt, Legs.Below(0.13f), ShoeLift);
        // Toes spread from 0.04 apart at the root to 0.105 at the tip, with the outer tips 0.04
        // shorter.
        for (var i = -1; i <= 1; i++)
            t.On(LeftBoot).Both.Tube(felt, 0.05f, 0.044f, new(0.165f + i * 0.04f, 0.05f, 0.15f),
                new(0.18f + i * 0.105f, 0.04f, 0.33f - i * i * 0.04f));
    }

    /// <summary>Adds fur with a belly patch of half this width and height; a width of 0 gives none.</summary>
    static Tailor Suit(this Tailor t, float wide, float high)
    {
        t.Wear(Fur, Torso, TopLift).Wear(Fur, Sleeves(0.26f), GloveLift);
        // The patch goes on at OverLift, above the fur at TopLift.
        return wide > 0 ? t.Wear(Trim, Torso.Inside(Oval(0, 0.54f, wide, high)), OverLift, roll: 0.011f) : t;
    }
}
