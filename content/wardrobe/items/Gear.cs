/*
 * Builds legwear, gloves, shoes and back gear by chaining calls on a Tailor. Wear covers a region
 * of the cub's body at a given lift, while Tube, Egg, Ball and the like place solid shapes at
 * fixed points, on the bone chosen by On and mirrored after Both. Trousers go through Pants and
 * gloves through Gloves, so their lifts and cuts are set in one place.
 */
using static KZ.Content.CubBone;
using static KZ.Content.Felt;
using static KZ.Content.Patterns;

namespace KZ.Content;

/// <summary>Recipes for trousers, gloves, shoes and things carried on the back.</summary>
static class Gear
{
    public static void Shorts(Tailor t) => t.Pants(Fur, 0.22f);
    public static void LongShorts(Tailor t) => t.Pants(DarkFur, 0.16f);
    public static void Trousers(Tailor t) => t.Pants(DarkFur, 0.12f);

    /// <summary>
    /// The belt covers heights 0.43 to 0.48 and the buckle sits at 0.45, so move them together.
    /// </summary>
    public static void BeltedTrousers(Tailor t) => t.Pants(DarkFur, 0.12f)
        .Wear(Charcoal.Dyeable, Torso.Above(0.43f).Below(0.48f).Outside(TailHole), 0.022f, roll: 0.01f)
        .Dots(Brass, Torso, 0.03f, 0.042f, new Vector3(0, 0.45f, 0.35f));

    /// <summary>
    /// The bib spans heights 0.48 to 0.72 and overlaps the trousers, which end at 0.54; its extra
    /// 0.004 of lift keeps it on top there. A cut holds where its function is negative, so the
    /// braces keep 0.1 to 0.15 on either side, and the buttons at 0.12 land on them.
    /// </summary>
    public static void Dungarees(Tailor t) => t.Pants(Fur, 0.13f)
        .Wear(Fur, Torso.Inside(Oval(0, 0.6f, 0.17f, 0.12f, 5)), BottomLift + 0.004f, roll: 0.01f)
        .Wear(Wood.Dyeable, Torso.Above(0.53f).Inside(static at => MathF.Abs(at.X) - 0.15f).Outside(static at => MathF.Abs(at.X) - 0.1f),
            0.008f, roll: 0.008f)
        .Dots(Brass, Torso, BottomLift, 0.03f, new(0.12f, 0.68f, 0.27f), new(-0.12f, 0.68f, 0.27f));

    public static void WeldersGloves(Tailor t) => t.Gloves(Wood.Dyeable, Cocoa);
    public static void WhiteGloves(Tailor t) => t.Gloves(Trim, Trim);
    public static void FurryMittens(Tailor t) => t.Gloves(Fur, Trim);
    public static void SpaceGloves(Tailor t) => t.Gloves(Steel.Dyeable, Fur);

    /// <summary>
    /// Boots reach 0.16, above the 0.12 cuff of Trousers, and their extra lift sets them apart from
    /// the other shoes.
    /// </summary>
    public static void Boots(Tailor t) => t.Wear(Charcoal.Dyeable, Legs.Below(0.16f), ShoeLift + 0.004f);

    public static void Flippers(Tailor t)
    {
        t.Wear(Brass.Dyeable, Legs.Below(0.13f), ShoeLift);
        // Three toes fan out: x is 0.12, 0.185 and 0.25, with turns of -4, 8 and 20 degrees.
        for (var i = -1; i <= 1; i++)
            t.On(LeftBoot).Both.Egg(Brass.Dyeable, new(0.185f + i * 0.065f, 0.035f, 0.29f), new(0.065f, 0.028f, 0.19f),
                new(0, 8 + i * 12, 0));
    }

    public static void ClownShoes(Tailor t) => t.Wear(Coral.Dyeable, Legs.Below(0.13f), ShoeLift)
        .On(LeftBoot).Both.Egg(Coral.Dyeable, new(0.18f, 0.085f, 0.24f), new(0.145f, 0.095f, 0.19f), new(0, 12, 0));

    public static void AirTank(Tailor t) => t.On(Chest).Tube(Fur, 0.115f, 0.115f, new(0, 0.68f, -0.42f), new(0, 0.88f, -0.45f))
        .Shape(Steel.Dyeable, MeshKit.Cylinder(0.125f, 0.06f, 0.02f, 16), new(0, 0.78f, -0.435f), new(-8, 0, 0))
        .Ball(Steel.Dyeable, new(0, 1.01f, -0.47f), 0.045f);

    public static void Rockets(Tailor t) => t.On(Chest).Both.Tube(Trim, 0.09f, 0.09f, new(0.15f, 0.63f, -0.39f), new(0.15f, 0.78f, -0.39f))
        .Spike(Fur, new(0.15f, 0.79f, -0.39f), new(0.15f, 0.97f, -0.42f), 0.1f, 0.1f)
        .Shape(Steel, MeshKit.Cone(0.085f, 0.05f, 0.09f, 0.015f, 12), new(0.15f, 0.52f, -0.39f));

    /// <summary>
    /// The cut keeps only z below -0.1, which leaves the front open.
    /// </summary>
    public static void Cape(Tailor t) => t.Wear(DarkFur, Torso.Above(0.36f).Inside(static at => at.Z + 0.1f).Outside(TailHole), 0.065f,
        Trim, 0.028f);

    /// <summary>Adds trousers from the waist down to a height on the legs.</summary>
    static Tailor Pants(this Tailor t, Felt felt, float cuff) =>
        t.Wear(felt, Torso.Below(0.54f).Outside(TailHole), BottomLift, roll: 0.011f).Wear(felt, Legs.Above(cuff), BottomLift);

    /// <summary>
    /// The cuff ring is turned by the skeleton's ArmSpread, so that it follows the slope of the
    /// arm.
    /// </summary>
    static void Gloves(this Tailor t, Felt felt, Felt cuff) => t.Wear(felt, Cloth.Of(SkinRegion.Mittens), GloveLift)
        .On(LeftForarm).Both.Shape(cuff, MeshKit.Ring(0.118f, 0.06f, 16), new(0.447f, 0.566f, 0), new(0, 0, CubSkeleton.ArmSpread));
}
