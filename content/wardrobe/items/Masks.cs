/*
 * Builds face wear in the cub's own coordinates, mostly from tubes and balls set just in front of
 * the face. EyePatch alone is cut from the skull's surface with Wear. Paired parts are given for
 * positive x and mirrored by Both.
 */
using static KZ.Content.Felt;
using static KZ.Content.Patterns;

namespace KZ.Content;

/// <summary>Recipes for masks. They leave the mouth and at least one eye free.</summary>
static class Masks
{
    /// <summary>
    /// The strap is what remains between two parallel slanted lines, 0.025 apart in height. At the
    /// patch's x of -0.225 it runs from 1.154 to 1.179, so it passes behind the patch's upper half.
    /// </summary>
    public static void EyePatch(Tailor t) => t.Wear(Charcoal.Dyeable, Skull.Inside(Oval(-0.225f, 1.125f, 0.085f, 0.085f)), 0.026f,
        roll: 0.012f)
        .Wear(Charcoal.Dyeable, Skull.Inside(static at => 1.235f + at.X * 0.36f - at.Y).Inside(static at => at.Y - 1.26f - at.X * 0.36f),
            0.006f, roll: 0.006f);

    /// <summary>
    /// The frame is one closed tube: its first and last points are equal, and each point on one
    /// side has a twin with x negated, so edit them in pairs.
    /// </summary>
    public static void DivingMask(Tailor t) => t
        .Tube(Brass.Dyeable, 0.024f, 0.024f, new(0, 1.13f, 0.385f), new(0.1f, 1.09f, 0.375f), new(0.23f, 1.02f, 0.33f),
            new(0.345f, 1.11f, 0.25f),
            new(0.27f, 1.22f, 0.28f), new(0, 1.235f, 0.36f), new(-0.27f, 1.22f, 0.28f), new(-0.345f, 1.11f, 0.25f),
                new(-0.23f, 1.02f, 0.33f),
            new(-0.1f, 1.09f, 0.375f), new(0, 1.13f, 0.385f))
        .Tube(Coral, 0.032f, 0.036f, new(0.16f, 0.95f, 0.34f), new(0.38f, 0.95f, 0.24f), new(0.5f, 1.15f, 0.13f), new(0.5f, 1.55f, 0.08f),
            new(0.5f, 1.62f, -0.02f));

    public static void ClownNose(Tailor t) => t.Ball(Coral.Dyeable, new(0, 1.1f, 0.42f), 0.072f);

    public static void Beard(Tailor t) => t.Spike(Trim, new(0, 0.9f, 0.29f), new(0, 0.58f, 0.45f), 0.16f, 0.09f)
        .Both.Ball(Trim, new(0.15f, 0.895f, 0.28f), 0.082f).Ball(Trim, new(0.26f, 0.92f, 0.225f), 0.068f);

    public static void Moustache(Tailor t) =>
        t.Both.Tube(Cocoa.Dyeable, 0.03f, 0.014f, new(0.04f, 1.05f, 0.405f), new(0.13f, 1.02f, 0.39f), new(0.21f, 1.03f, 0.36f),
            new(0.24f, 1.065f, 0.35f));

    /// <summary>
    /// The bridge ends at x 0.12, where the inner edges of the rings begin.
    /// </summary>
    public static void Glasses(Tailor t) => t.Tube(Brass.Dyeable, 0.014f, 0.014f, new(-0.12f, 1.15f, 0.36f), new(0, 1.175f, 0.375f),
        new(0.12f, 1.15f, 0.36f))
        .Both.Shape(Brass.Dyeable, MeshKit.Ring(0.105f, 0.032f, 20), new(0.22f, 1.12f, 0.33f), new(90, 22, 0))
        .Tube(Brass.Dyeable, 0.013f, 0.013f, new(0.32f, 1.14f, 0.285f), new(0.41f, 1.16f, 0.15f), new(0.425f, 1.18f, 0));
}
