/*
 * Builds each hat from solid shapes placed relative to the middle of its rim. The On helpers tilt
 * a point and then move it to Seat, and the shared parts (Crown, Dome, Brim, Band and Peak) use
 * the same Seat and Tilt, so changing either field moves all the hats together. Box takes its
 * centre from On as well, which keeps the collider of a fallen hat in line with its mesh. Crown
 * puts a point on the axis before the outline to close the underside, so an outline needs at least
 * one point.
 */
using static System.MathF;
using static KZ.Content.Felt;

namespace KZ.Content;

/// <summary>Recipes for hats, which sit between the cub's ears or over them, and can be knocked off.</summary>
static class Hats
{
    /// <summary>The middle of a hat's rim.</summary>
    static readonly Vector3 Seat = new(0, 1.385f, -0.01f);

    /// <summary>The angle of a hat. It is pushed back, so that the camera above sees the eyes.</summary>
    static readonly Vector3 Tilt = new(-10, 0, 0);

    /// <summary>The bounds of the collider for a fallen hat of this height, relative to the middle of the head.</summary>
    public static Bounds Box(float height) =>
        new(On(0, height / 2, 0) - CubSkeleton.Of(CubBone.Head).Centre, new(0.24f, height / 2, 0.24f));

    public static void Tricorn(Tailor t)
    {
        t.Dome(Fur, 0.29f, 0.25f).Brim(Fur, 0.31f);
        // The three flaps face 60, 180 and 300 degrees.
        for (var i = 0; i < 3; i++)
        {
            // The same turn must place the flap, rotate it and carry its trim, or the edging would
            // leave the brim.
            var turn = Maths.FromEuler(0, 60 + i * 120, 0);
            // A flap's pitch is the hat's tilt as seen from its own direction: -5 degrees for the
            // two at the front and +10 for the one at the back, which faces the other way. The
            // points of the trim are turned first and only then tilted by On.
            t.Egg(Fur, On(Vector3.Transform(new(0, 0.1f, 0.265f), turn)), new(0.37f, 0.135f, 0.05f),
                new(-10 * Cos((1 + i * 2) * PI / 3), 60 + i * 120, 0))
                .Tube(Trim, 0.022f, 0.022f, [.. ((Vector3[])[new(-0.41f, 0.09f, 0.25f), new(-0.22f, 0.21f, 0.27f), new(0, 0.24f, 0.27f),
                    new(0.22f, 0.21f, 0.27f), new(0.41f, 0.09f, 0.25f)]).Select(at => On(Vector3.Transform(at, turn)))]);
        }
        t.Tube(Cream, 0.03f, 0.055f, On(0.12f, 0.2f, 0), On(0.2f, 0.38f, -0.06f), On(0.33f, 0.43f, -0.16f));
    }

    /// <summary>
    /// The outline ends at height 0.33, below the 0.39 of its edge, which leaves the top sunken.
    /// The separate lid hangs over it at 0.45, rolled 17 degrees as if torn open.
    /// </summary>
    public static void CrumpledTopHat(Tailor t) => t.Brim(Fur, 0.34f).Band(Charcoal.Dyeable, 0.235f, 0.07f)
        .Crown(Fur, new(0.235f, 0), new(0.21f, 0.15f), new(0.245f, 0.21f), new(0.215f, 0.27f), new(0.26f, 0.38f), new(0.22f, 0.39f),
            new(0, 0.33f))
        .Shape(Fur, MeshKit.Cylinder(0.25f, 0.03f, 0.012f), On(0.02f, 0.45f, 0), new(-10, 0, 17))
        .Shape(Wood, MeshKit.Box(0.12f, 0.11f, 0.03f, 0.012f), On(-0.07f, 0.24f, 0.215f), new(-10, -18, 12));

    public static void TruckerCap(Tailor t) => t.Dome(Fur, 0.29f, 0.25f).Peak(Fur).Ball(Trim, On(0, 0.255f, 0), 0.035f)
        .Egg(Trim, On(0, 0.115f, 0.225f), new(0.15f, 0.085f, 0.05f), new(-36, 0, 0));

    public static void HardHat(Tailor t) => t.Dome(Fur, 0.29f, 0.25f).Brim(Fur, 0.33f)
        .Egg(DarkFur, On(0, 0.06f, 0), new(0.06f, 0.225f, 0.3f), Tilt)
        .Shape(Trim, MeshKit.Cylinder(0.075f, 0.08f, 0.02f, 16), On(0, 0.12f, 0.29f), new(80, 0, 0))
        .Ball(Brass, On(0, 0.12f, 0.305f), 0.052f);

    /// <summary>A welder's visor, flipped up.</summary>
    public static void WeldersVisor(Tailor t) => t.Dome(Fur, 0.29f, 0.2f).Band(Charcoal, 0.29f, 0.03f)
        .Shape(Fur, MeshKit.Box(0.5f, 0.36f, 0.1f, 0.048f), On(0, 0.2f, 0.24f), new(-38, 0, 0))
        .Shape(Steel.Dyeable, MeshKit.Box(0.35f, 0.16f, 0.04f, 0.018f), On(0, 0.245f, 0.275f), new(-38, 0, 0))
        .Shape(Charcoal, MeshKit.Box(0.28f, 0.09f, 0.04f, 0.015f), On(0, 0.25f, 0.285f), new(-38, 0, 0))
        .Both.Ball(Steel.Dyeable, On(0.255f, 0.08f, 0.2f), 0.05f);

    /// <summary>
    /// The outline widens from 0.265 to 0.34 and then closes to the axis at 0.27, which gives the
    /// overhanging top.
    /// </summary>
    public static void PeakedCap(Tailor t) => t.Band(Charcoal.Dyeable, 0.275f, 0.04f).Peak(Charcoal.Dyeable)
        .Crown(Fur, new(0.265f, 0), new(0.265f, 0.1f), new(0.33f, 0.18f), new(0.34f, 0.21f), new(0.31f, 0.24f), new(0, 0.27f))
        .Egg(Brass, On(0, 0.15f, 0.295f), new(0.055f, 0.062f, 0.025f), new(15, 0, 0));

    public static void ChefsHat(Tailor t)
    {
        t.Crown(Trim, new(0.235f, 0), new(0.235f, 0.25f), new(0, 0.25f)).Band(Fur, 0.24f, 0.05f).Ball(Fur, On(0, 0.39f, 0), 0.17f);
        // Six balls stand 60 degrees apart and so 0.17 from each other; with a radius of 0.135
        // they overlap into one puff. The count must stay even, or two neighbours would share a
        // colour where the ring closes.
        for (var i = 0; i < 6; i++) t.Ball(i % 2 == 0 ? Trim : Fur, On(Sin(i * PI / 3) * 0.17f, 0.33f, Cos(i * PI / 3) * 0.17f), 0.135f);
    }

    /// <summary>
    /// The second outline starts at -0.035, below the rim, so that the brim droops.
    /// </summary>
    public static void SunHelmet(Tailor t) => t.Dome(Fur, 0.275f, 0.28f).Band(Trim, 0.275f, 0.06f).Ball(Trim, On(0, 0.285f, 0), 0.04f)
        .Crown(Fur, new(0.39f, -0.035f), new(0.405f, -0.02f), new(0.39f, -0.002f), new(0.26f, 0.05f), new(0, 0.05f));

    public static void KingsCrown(Tailor t)
    {
        t.Dome(Fur, 0.24f, 0.25f).Brim(Fur, 0.3f).Band(Cream, 0.245f, 0.055f).Ball(Brass.Dyeable, On(0, 0.27f, 0), 0.045f);
        for (var i = 0; i < 7; i++)
        {
            // A level unit vector towards this point of the crown.
            var way = new Vector3(Sin(i * Tau / 7), 0, Cos(i * Tau / 7));
            // The tip is farther out than the root, 0.28 against 0.205, so the points lean
            // outwards. The spike and its ball share it and stay joined.
            var tip = On(way * 0.28f + Vector3.UnitY * 0.29f);
            t.Spike(Brass.Dyeable, On(way * 0.205f + Vector3.UnitY * 0.07f), tip, 0.07f, 0.07f).Ball(Brass.Dyeable, tip, 0.034f);
        }
    }

    /// <summary>
    /// The bent tube starts inside the spike, at height 0.33, which hides the joint where the tip
    /// flops over.
    /// </summary>
    public static void WizardsHat(Tailor t) => t.Brim(Fur, 0.4f).Band(Brass.Dyeable, 0.25f, 0.06f).Dome(Fur, 0.25f, 0.16f)
        .Spike(Fur, On(0, 0.06f, 0), On(0, 0.52f, -0.02f), 0.23f, 0.22f)
        .Tube(Fur, 0.125f, 0.025f, On(0, 0.33f, -0.01f), On(0.03f, 0.5f, -0.03f), On(0.15f, 0.61f, -0.06f), On(0.28f, 0.56f, -0.08f))
        .Ball(Brass.Dyeable, On(0.31f, 0.52f, -0.08f), 0.05f);

    public static void PartyHat(Tailor t)
    {
        // The bands must match the cone, which narrows from 0.22 at height 0.02 to 0.02 at 0.5. At
        // height 0.2 that makes 0.22 - 0.2 * 0.18 / 0.48 = 0.145, the radius given here.
        t.Crown(Fur, new(0.22f, 0.02f), new(0.02f, 0.5f), new(0, 0.5f)).Ball(Trim, On(0, 0.52f, 0), 0.065f)
            .Band(Trim, 0.145f, 0.2f).Band(Trim, 0.08f, 0.345f);
        // Eleven balls on a circle of 0.23 are about 0.13 apart, less than their width of 0.144,
        // so the ring has no gaps.
        for (var i = 0; i < 11; i++) t.Ball(DarkFur, On(Sin(i * Tau / 11) * 0.23f, 0.055f, Cos(i * Tau / 11) * 0.23f), 0.072f);
    }

    /// <summary>Converts a point relative to the middle of the rim.</summary>
    static Vector3 On(Vector3 at) => Seat + Vector3.Transform(at, Maths.FromEuler(Tilt));

    static Vector3 On(float x, float y, float z) => On(new(x, y, z));

    /// <summary>Adds a surface of revolution with a flat underside. Its outline runs upwards.</summary>
    static Tailor Crown(this Tailor t, Felt felt, params Vector2[] outline) =>
        t.Shape(felt, MeshKit.Lathe([outline[0] with { X = 0 }, .. outline], 28), Seat, Tilt);

    /// <summary>
    /// Seven points, 15 degrees apart, trace a quarter of an ellipse from the rim to the top. With
    /// a radius of 0.29 and a height of 0.25, the third is (0.251, 0.125). The last x is set to 0
    /// outright, since Cos(PI / 2) in floats is not exactly 0 and the outline should end on the
    /// axis.
    /// </summary>
    static Tailor Dome(this Tailor t, Felt felt, float radius, float height) =>
        t.Crown(felt, [.. Enumerable.Range(0, 7).Select(i => new Vector2(i == 6 ? 0 : Cos(i * PI / 12) * radius,
            Sin(i * PI / 12) * height))]);

    static Tailor Brim(this Tailor t, Felt felt, float radius) =>
        t.Shape(felt, MeshKit.Cylinder(radius, 0.04f, 0.018f, 28), On(0, 0.01f, 0), Tilt);

    /// <summary>
    /// Takes the hat's own radius at that height; the added 0.014 makes the band stand out from it.
    /// </summary>
    static Tailor Band(this Tailor t, Felt felt, float radius, float height) =>
        t.Shape(felt, MeshKit.Cylinder(radius + 0.014f, 0.065f, 0.02f, 28), On(0, height, 0), Tilt);

    static Tailor Peak(this Tailor t, Felt felt) => t.Egg(felt, On(0, 0.005f, 0.25f), new(0.225f, 0.026f, 0.2f), Tilt);
}
