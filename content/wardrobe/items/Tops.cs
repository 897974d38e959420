/*
 * Builds tops from layers of cloth over the torso, with sleeves from Arms. Shirts are cut at
 * Waistline through Bodice, coats reach lower through Coat, and striped ones use Stripes, which
 * splits the cloth at the given values of x or y. Lifts order the layers: the garment is at
 * TopLift, panels and sashes are at OverLift or above, and buttons are slightly above whatever
 * they fasten. Keep that order when adding a layer, or it will be hidden by the one below.
 */
using static System.MathF;
using static KZ.Content.CubBone;
using static KZ.Content.Felt;
using static KZ.Content.Patterns;

namespace KZ.Content;

/// <summary>Recipes for shirts, coats and aprons.</summary>
static class Tops
{
    /// <summary>
    /// Waistline is a height on the body, whereas the sleeve values are lengths passed to Sleeves.
    /// </summary>
    const float Waistline = 0.5f, ShortSleeve = 0.13f, LongSleeve = 0.25f;

    static Cloth Bodice => Torso.Above(Waistline);

    /// <summary>The cut of a coat: down over the hips, with a hole for the tail.</summary>
    static Cloth Coat => Torso.Above(0.3f).Outside(TailHole);

    /// <summary>
    /// The cuts mirror each other about x 0 and are even in number, so both flanks end in the same
    /// felt.
    /// </summary>
    public static void Striped(Tailor t) => t.Arms(Fur, ShortSleeve, DarkFur)
        .Stripes(Fur, DarkFur, Bodice, TopLift, static at => at.X, -0.25f, -0.15f, -0.05f, 0.05f, 0.15f, 0.25f);

    public static void Hooped(Tailor t) => t.Arms(DarkFur, LongSleeve, Fur).Hoops(Fur, DarkFur);

    /// <summary>
    /// The sash lies between two parallel slanted lines. At x 0 it spans 0.6 to 0.69, and the
    /// buckle at 0.645 is in its middle, 0.004 higher in lift.
    /// </summary>
    public static void Pirate(Tailor t) => t.Arms(Fur, ShortSleeve).Hoops(Fur, Cream)
        .Wear(Charcoal.Dyeable, Torso.Inside(static at => 0.6f + at.X * 0.6f - at.Y).Inside(static at => at.Y - 0.69f - at.X * 0.6f),
            OverLift + 0.008f, roll: 0.011f)
        .Dots(Brass, Torso, OverLift + 0.012f, 0.05f, new Vector3(0, 0.645f, 0.32f));

    public static void Wetsuit(Tailor t) => t.Arms(Fur, LongSleeve, Charcoal.Dyeable)
        .Stripes(Fur, Charcoal.Dyeable, Torso.Outside(TailHole), TopLift, static at => at.Y, 0.58f, 0.67f);

    /// <summary>
    /// The cut-out oval spans heights 0 to 0.9, beyond the coat's hem at 0.3, so the front is open
    /// right down to the hem.
    /// </summary>
    public static void PatchedCoat(Tailor t) => t.Arms(Fur, LongSleeve)
        .Wear(Fur, Coat.Outside(Oval(0, 0.45f, 0.1f, 0.45f)), TopLift, DarkFur)
        .Wear(Wood.Dyeable, Torso.Inside(Oval(0.21f, 0.48f, 0.06f, 0.065f, 4)), OverLift, roll: 0.01f)
        .Dots(Wood.Dyeable, Torso, TopLift, 0.06f, new(-0.19f, 0.64f, 0.24f), new(0.14f, 0.66f, -0.27f));

    public static void Waistcoat(Tailor t) => t.Wear(Fur, Torso.Above(0.46f).Outside(Oval(0, 0.6f, 0.085f, 0.5f)), TopLift, Trim)
        .Dots(Brass, Torso, TopLift + 0.004f, 0.028f, new(0.15f, 0.66f, 0.27f), new(0.155f, 0.56f, 0.3f));

    /// <summary>
    /// This oval ends at 0.71, so it cuts only a neckline and leaves the front closed, unlike that
    /// of Waistcoat.
    /// </summary>
    public static void StripedVest(Tailor t) => t.Stripes(Fur, Trim, Torso.Above(0.46f).Outside(Oval(0, 0.95f, 0.13f, 0.24f)), TopLift,
        static at => at.Y, 0.53f, 0.58f, 0.64f, 0.69f);

    public static void Uniform(Tailor t) => t.Arms(Fur, LongSleeve, Charcoal.Dyeable).Wear(Fur, Bodice, TopLift)
        .Wear(Charcoal.Dyeable, Torso.Inside(Oval(0, 0.69f, 0.04f, 0.13f)), OverLift, roll: 0.01f)
        .Dots(Brass, Torso, TopLift + 0.004f, 0.045f, new Vector3(-0.16f, 0.68f, 0.26f));

    /// <summary>
    /// Three layers: the shirt, the apron at OverLift + 0.01 and its pocket 0.012 above that.
    /// </summary>
    public static void Apron(Tailor t) => t.Arms(Fur, ShortSleeve).Wear(Fur, Bodice, TopLift)
        .Wear(Trim, Torso.Inside(Oval(0, 0.52f, 0.2f, 0.22f, 4)), OverLift + 0.01f, roll: 0.012f)
        .Wear(Fur, Torso.Inside(Oval(0, 0.48f, 0.1f, 0.055f, 4)), OverLift + 0.022f, roll: 0.01f);

    public static void Smock(Tailor t) => t.Arms(Fur, LongSleeve, Trim).Wear(Fur, Coat, TopLift, Trim).Buttons(Trim, 0.028f);

    /// <summary>
    /// The second On moves the work from the chest to the waist, so the pouches follow the hips
    /// while the neckerchief follows the chest.
    /// </summary>
    public static void Keeper(Tailor t) => t.Arms(Fur, ShortSleeve, Trim).Wear(Fur, Bodice, TopLift)
        .On(Chest).Spike(Moss, new(0, 0.83f, 0.265f), new(0, 0.67f, 0.35f), 0.15f, 0.04f)
        .On(Waist).Both.Shape(Trim, MeshKit.Box(0.115f, 0.1f, 0.04f, 0.018f), new(0.165f, 0.6f, 0.315f), new(-12, 30, 0));

    public static void RoyalRobe(Tailor t) => t.Arms(Fur, LongSleeve, Trim)
        .Wear(Fur, Coat.Outside(Oval(0, 0.45f, 0.075f, 0.6f)), TopLift, Trim, 0.034f);

    public static void Clown(Tailor t)
    {
        // The single cut at x 0 splits the suit into two halves of different colours.
        t.Arms(Fur, LongSleeve, Trim).Stripes(Fur, DarkFur, Torso.Outside(TailHole), TopLift, static at => at.X, 0).Buttons(Trim, 0.048f);
        // The ruff is six eggs and their mirror images. A step of 0.52 radians is about a twelfth
        // of a turn, and the half step of 0.26 keeps the pairs apart at the midline.
        for (var i = 0; i < 6; i++) t.On(Chest).Both.Egg(Trim, new(Sin(i * 0.52f + 0.26f) * 0.27f, 0.82f, Cos(i * 0.52f + 0.26f) * 0.26f),
            new(0.085f, 0.045f, 0.085f));
    }

    public static void WizardsRobe(Tailor t) => t.Arms(Fur, LongSleeve, Brass.Dyeable).Wear(Fur, Coat, TopLift, Brass.Dyeable)
        .Dots(Brass.Dyeable, Torso, TopLift, 0.034f, new(0.2f, 0.45f, 0.29f), new(-0.18f, 0.5f, 0.3f), new(0.22f, 0.64f, 0.22f),
            new(-0.04f, 0.4f, 0.33f), new(0.15f, 0.68f, -0.25f), new(-0.17f, 0.6f, -0.26f), new(0.22f, 0.45f, -0.25f));

    /// <summary>
    /// The lamps need a Dots call each because their felts differ; both are 0.005 above the panel.
    /// </summary>
    public static void SpaceSuit(Tailor t) => t.Arms(Fur, LongSleeve, Trim)
        .Stripes(Fur, Trim, Torso.Outside(TailHole), TopLift, static at => at.Y, 0.4f, 0.46f)
        .Wear(Trim, Torso.Inside(Oval(0, 0.63f, 0.13f, 0.08f, 4)), OverLift + 0.015f)
        .Dots(Coral, Torso, OverLift + 0.02f, 0.032f, new Vector3(-0.06f, 0.63f, 0.32f))
        .Dots(Moss, Torso, OverLift + 0.02f, 0.032f, new Vector3(0.06f, 0.63f, 0.32f));

    /// <summary>
    /// The bow is a mirrored pair of spikes with their tips at the central knot.
    /// </summary>
    public static void PartyShirt(Tailor t) => t.Arms(Fur, ShortSleeve, Trim).Wear(Fur, Bodice, TopLift, Trim)
        .On(Chest).Ball(Trim, new(0, 0.76f, 0.315f), 0.04f)
        .Both.Spike(Trim, new(0.16f, 0.76f, 0.29f), new(0, 0.76f, 0.315f), 0.075f, 0.04f);

    /// <summary>
    /// Sleeves use GloveLift, the lift that gloves have too, not the TopLift of the bodice.
    /// </summary>
    static Tailor Arms(this Tailor t, Felt felt, float length, Felt? cuff = null) => t.Wear(felt, Sleeves(length), GloveLift, cuff);

    /// <summary>
    /// The lowest cut, 0.57, is above the Waistline of 0.5, so the first hoop starts at the hem.
    /// </summary>
    static Tailor Hoops(this Tailor t, Felt first, Felt second) =>
        t.Stripes(first, second, Bodice, TopLift, static at => at.Y, 0.57f, 0.63f, 0.7f, 0.76f);

    /// <summary>
    /// The lift assumes a garment at TopLift beneath, as both callers provide; the three buttons
    /// are 0.12 apart in height.
    /// </summary>
    static Tailor Buttons(this Tailor t, Felt felt, float radius) =>
        t.Dots(felt, Torso, TopLift + 0.006f, radius, new(0, 0.68f, 0.3f), new(0, 0.56f, 0.34f), new(0, 0.44f, 0.34f));
}
