/*
 * Builds animal hoods from one shared cowl plus features placed in the cub's own coordinates, not
 * relative to a seat as hats are. A recipe calls Hood for the cowl and its hem, then adds midline
 * parts once and paired parts after Both, giving only the side with positive x. Eyes and RoundEars
 * apply Both themselves and return the tailor they were given, so a chain can go on from there.
 * Goggle makes a single eye, so its callers go through Both first. Middle and Round place things
 * around the head's centre.
 */
using static System.MathF;
using static KZ.Content.CubBone;
using static KZ.Content.Felt;
using static KZ.Content.Patterns;

namespace KZ.Content;

/// <summary>
/// Recipes for hoods with animals' heads. Each is open round the cub's face, and has a small face of its own on the brow.
/// </summary>
static class Hoods
{
    public static void Bear(Tailor t) => t.Hood().Muzzle(0.125f).Eyes(0.175f, 1.385f, 0.255f).RoundEars(new(0.33f, 1.48f, 0), 0.155f);

    public static void Chicken(Tailor t)
    {
        t.Hood().Eyes(0.165f, 1.375f, 0.27f).Beak(0.21f);
        // The comb is three eggs on the midline, the outer two leaning away from the middle one by
        // pitches of 28 and -32 degrees.
        t.Egg(Coral, new(0, 1.55f, 0.15f), new(0.06f, 0.13f, 0.085f), new(28, 0, 0))
            .Egg(Coral, new(0, 1.62f, 0.01f), new(0.068f, 0.18f, 0.1f))
            .Egg(Coral, new(0, 1.55f, -0.15f), new(0.06f, 0.14f, 0.09f), new(-32, 0, 0));
        t.Both.Egg(Coral, new(0.045f, 0.775f, 0.31f), new(0.05f, 0.078f, 0.045f), new(-14, 0, 12))
            .Spike(Fur, new(0.4f, 1.1f, 0), new(0.59f, 1.16f, -0.04f), 0.075f, 0.06f)
            .Spike(Fur, new(0.4f, 1.03f, 0), new(0.57f, 0.99f, -0.04f), 0.07f, 0.06f);
    }

    public static void Dino(Tailor t)
    {
        // Passing Fur as the hem gives an edge in the hood's own colour, in place of the default
        // Trim.
        t.Hood(Fur).Egg(Fur, new(0, 1.375f, 0.29f), new(0.27f, 0.115f, 0.27f), new(-6, 0, 0));
        t.Both.Ball(Fur, new(0.18f, 1.48f, 0.12f), 0.1f).Goggle(new(0.19f, 1.505f, 0.165f), 0.068f)
            .Egg(DarkFur, new(0.085f, 1.46f, 0.47f), new(0.034f, 0.026f, 0.034f));
        // Angles run in radians from the front of the snout; Both doubles the three teeth to six.
        foreach (var angle in (float[])[0.25f, 0.75f, 1.25f])
        {
            // The roots lie on an oval round the snout's centre at z 0.29. The first is at about
            // (0.053, 1.345, 0.503).
            var root = new Vector3(Sin(angle) * 0.215f, 1.345f, 0.29f + Cos(angle) * 0.22f);
            t.Both.Spike(Cream, root, root + new Vector3(0, -0.095f, 0.005f), 0.04f, 0.034f);
        }
        // These angles run from the top of the head towards the back. The last, 1.76, is past a
        // quarter turn, so that spine points slightly down.
        foreach (var angle in (float[])[0.05f, 0.62f, 1.19f, 1.76f])
        {
            var way = new Vector3(0, Cos(angle), -Sin(angle));
            // Spines start 0.33 from the head's centre and shorten towards the neck: the first is
            // about 0.25 long, the last about 0.19.
            t.Spike(Trim, Middle + way * 0.33f, Middle + way * (0.58f - angle * 0.035f), 0.06f, 0.11f);
        }
    }

    public static void Cat(Tailor t)
    {
        t.Hood().Eyes(0.15f, 1.375f, 0.275f).Egg(Rose, new(0, 1.345f, 0.345f), new(0.036f, 0.025f, 0.03f));
        t.Both.Egg(Trim, new(0.046f, 1.308f, 0.335f), new(0.058f, 0.042f, 0.042f));
        // The pink inner ear is a smaller spike set farther forward, on the same bone as the outer
        // one so that they move as one.
        t.On(LeftEar).Both.Spike(Fur, new(0.25f, 1.37f, 0.02f), new(0.39f, 1.72f, 0.02f), 0.165f, 0.085f)
            .Spike(Rose, new(0.275f, 1.43f, 0.075f), new(0.365f, 1.655f, 0.05f), 0.09f, 0.04f);
        // The whiskers start 0.04 apart in height and end 0.1 apart, so they fan out.
        for (var i = -1; i <= 1; i++) t.Both.Tube(Cream, 0.013f, 0.011f, new(0.4f, 1.06f + i * 0.04f, 0.15f),
            new(0.63f, 1.07f + i * 0.1f, 0.17f));
    }

    public static void Lion(Tailor t)
    {
        t.Hood().Muzzle(0.1f).Eyes(0.16f, 1.375f, 0.27f).RoundEars(new(0.3f, 1.47f, 0.16f), 0.095f);
        // The mane has three layers, each smaller and farther back than the one before, so that it
        // closes behind the head.
        for (var i = 0; i < 7; i++)
        {
            // The half step keeps the first tuft off the midline, where its mirror image would
            // coincide with it. Angles run from 0.19 to 2.5 radians, about 11 to 143 degrees,
            // which leaves the chin free.
            var angle = (i + 0.5f) * 0.385f;
            // Dividing by ToRadians gives the degrees that rotations take; the minus sign leans
            // each tuft outwards along its angle.
            t.Both.Egg(DarkFur, Round(angle, 0.47f, 0.4f, 0.03f), new(0.125f, 0.17f, 0.13f), new(0, 0, -angle / Maths.ToRadians));
        }
        for (var i = 0; i < 4; i++) t.Both.Ball(DarkFur, Round((i + 0.5f) * 0.66f, 0.33f, 0.27f, -0.19f), 0.15f);
        for (var i = 0; i < 2; i++) t.Both.Ball(DarkFur, Round(0.8f + i * 1.6f, 0.16f, 0.15f, -0.29f), 0.15f);
    }

    public static void Elephant(Tailor t)
    {
        t.Hood().Eyes(0.185f, 1.375f, 0.26f)
            .Tube(Fur, 0.105f, 0.058f, new(0, 1.35f, 0.25f), new(0, 1.34f, 0.44f), new(0, 1.44f, 0.57f), new(0, 1.61f, 0.57f),
                new(0, 1.71f, 0.63f))
            .Egg(Rose, new(0, 1.742f, 0.662f), new(0.042f, 0.018f, 0.042f), new(45, 0, 0));
        // Each pink inner ear has the same rotation as the grey outer one and sits 0.028 farther
        // forward, so the two must be turned together.
        t.Both.Tube(Cream, 0.036f, 0.016f, new(0.13f, 1.3f, 0.3f), new(0.18f, 1.28f, 0.4f), new(0.21f, 1.33f, 0.48f))
            .Egg(Fur, new(0.58f, 1.22f, -0.02f), new(0.25f, 0.31f, 0.06f), new(0, 12, -14))
            .Egg(Rose, new(0.6f, 1.22f, 0.008f), new(0.165f, 0.22f, 0.04f), new(0, 12, -14));
    }

    public static void Giraffe(Tailor t)
    {
        // The neck rises from the hood to 1.84, and the small face is built up there, so its eyes
        // are at 1.935 where other hoods have them near 1.38. The spots on the hood itself follow
        // the skull, at slightly less than the hood's lift.
        t.Hood().Tube(Fur, 0.14f, 0.085f, new(0, 1.42f, 0), new(0, 1.64f, 0), new(0, 1.84f, 0.04f))
            .Egg(Fur, new(0, 1.88f, 0.08f), new(0.145f, 0.125f, 0.15f)).Egg(Trim, new(0, 1.84f, 0.21f), new(0.115f, 0.085f, 0.1f))
            .Eyes(0.088f, 1.935f, 0.18f)
            .Egg(Trim, new(0.04f, 1.66f, 0.093f), new(0.045f, 0.05f, 0.02f), new(0, 22, 0))
            .Egg(Trim, new(-0.06f, 1.55f, 0.1f), new(0.05f, 0.045f, 0.02f), new(0, -30, 0))
            .Egg(Trim, new(0, 1.62f, -0.105f), new(0.055f, 0.06f, 0.02f))
            .Dots(Trim, Skull, HoodLift - 0.004f, 0.062f, new(0.2f, 1.35f, 0.22f), new(-0.13f, 1.34f, 0.26f), new(-0.32f, 1.32f, 0.08f),
                new(0.36f, 1.27f, -0.05f), new(0.17f, 1.3f, -0.27f), new(-0.18f, 1.2f, -0.31f), new(0.1f, 1.04f, -0.33f));
        t.Both.Tube(Fur, 0.024f, 0.022f, new(0.055f, 1.97f, 0.04f), new(0.075f, 2.07f, 0.03f))
            .Ball(Cocoa, new(0.077f, 2.085f, 0.03f), 0.04f)
            .Egg(Fur, new(0.19f, 1.94f, 0.04f), new(0.09f, 0.045f, 0.028f), new(0, 0, 20)).Ball(Cocoa, new(0.04f, 1.87f, 0.292f), 0.014f);
    }

    public static void Penguin(Tailor t)
    {
        t.Hood().Beak(0.2f).Eyes(0.16f, 1.375f, 0.272f).Ball(Charcoal, new(0, 0.8f, 0.315f), 0.038f)
            .Spike(Fur, new(0, 1.47f, 0), new(0, 1.6f, -0.09f), 0.05f, 0.05f);
        // The bow tie is a pair of spikes whose tips meet at the knot, x 0, with their broad ends
        // outwards.
        t.Both.Spike(Charcoal, new(0.15f, 0.8f, 0.3f), new(0, 0.8f, 0.315f), 0.068f, 0.036f)
            .Spike(Fur, new(0.03f, 1.47f, 0), new(0.09f, 1.565f, -0.06f), 0.04f, 0.04f);
    }

    public static void Frog(Tailor t)
    {
        t.Hood(Rose.Dyeable);
        // Goggle scales its pupil and glint with the radius, so only the position and this one
        // size need changing. It follows Both, which gives the second eye.
        t.Both.Ball(Fur, new(0.235f, 1.49f, 0.08f), 0.16f).Goggle(new(0.24f, 1.51f, 0.145f), 0.115f)
            .Ball(DarkFur, new(0.045f, 1.335f, 0.312f), 0.018f);
    }

    public static void Rabbit(Tailor t)
    {
        t.Hood().Eyes(0.15f, 1.385f, 0.268f).Egg(Rose, new(0, 1.365f, 0.33f), new(0.034f, 0.025f, 0.03f));
        t.Both.Egg(Trim, new(0.048f, 1.325f, 0.33f), new(0.06f, 0.044f, 0.046f))
            .Shape(Cream, MeshKit.Box(0.046f, 0.085f, 0.024f, 0.01f), new(0.025f, 1.262f, 0.372f));
        t.Both.Egg(Fur, new(0.19f, 1.74f, 0), new(0.105f, 0.33f, 0.062f), new(0, 0, -10))
            .Egg(Rose, new(0.193f, 1.755f, 0.034f), new(0.058f, 0.235f, 0.036f), new(0, 0, -10));
    }

    public static void Shark(Tailor t)
    {
        t.Hood(Rose.Dyeable).Spike(Fur, new(0, 1.35f, 0.1f), new(0, 1.43f, 0.58f), 0.3f, 0.135f).Eyes(0.215f, 1.43f, 0.27f)
            .Spike(Fur, new(0, 1.4f, -0.04f), new(0, 1.8f, -0.24f), 0.115f, 0.24f);
        // Each x gives one upper and one lower tooth, and Both mirrors them, for twelve in all.
        foreach (var x in (float[])[0.05f, 0.15f, 0.25f])
        {
            // Half the height of the jaws at this x. It shrinks from 0.198 at x 0.05 to 0.15 at
            // 0.25, so the rows close towards the corners.
            var reach = 0.2f - x * x * 0.8f;
            // The rows also curve back round the face, from z 0.342 to 0.264.
            var z = 0.345f - x * x * 1.3f;
            // Upper teeth point down from 1.07 + reach and lower ones up from 1.05 - reach; tips
            // are drawn in to 0.97 of x.
            t.Both.Spike(Cream, new(x, 1.07f + reach, z), new(x * 0.97f, 1f + reach, z + 0.035f), 0.042f, 0.022f)
                .Spike(Cream, new(x, 1.05f - reach, z - 0.075f), new(x * 0.97f, 1.11f - reach, z - 0.005f), 0.038f, 0.022f);
        }
    }

    public static void Monkey(Tailor t)
    {
        // The ears stand at the sides of the head, so they are put on the Head bone in place of
        // the default LeftEar.
        t.Hood().RoundEars(new(0.55f, 1.16f, 0.03f), 0.165f, Head).Egg(Trim, new(0, 1.305f, 0.32f), new(0.14f, 0.058f, 0.06f));
        t.Both.Egg(Trim, new(0.075f, 1.375f, 0.262f), new(0.092f, 0.085f, 0.05f), new(-38, 10, 0)).Eyes(0.08f, 1.395f, 0.293f)
            .Ball(Cocoa, new(0.022f, 1.328f, 0.37f), 0.013f);
        t.Tube(DarkFur, 0.045f, 0.02f, new(0, 1.47f, 0.03f), new(0.01f, 1.59f, 0.04f), new(0.09f, 1.64f, 0.05f))
            .Tube(DarkFur, 0.04f, 0.018f, new(-0.03f, 1.47f, 0.03f), new(-0.06f, 1.55f, 0.04f), new(-0.12f, 1.57f, 0.05f));
    }

    static Vector3 Middle => CubSkeleton.Of(Head).Centre;

    /// <summary>A point on an oval round the face; the angle counts from the top.</summary>
    static Vector3 Round(float angle, float wide, float high, float z) =>
        Middle + new Vector3(Sin(angle) * wide, Cos(angle) * high + 0.03f, z);

    static Tailor Hood(this Tailor t, Felt? hem = null) => t.Wear(Fur, Cowl, HoodLift, hem ?? Trim, 0.024f);

    static Tailor Eyes(this Tailor t, float x, float y, float z)
    {
        // The glint's centre is about 0.026 from the bead's, so with its radius of 0.01 it breaks
        // through the 0.03 surface. A smaller offset would bury it.
        t.Both.Ball(Bead, new(x, y, z), 0.03f).Ball(Cream, new(x - 0.004f, y + 0.014f, z + 0.021f), 0.01f);
        return t;
    }

    /// <summary>Adds an eyeball with its pupil.</summary>
    static Tailor Goggle(this Tailor t, Vector3 at, float radius) => t.Ball(Cream, at, radius)
        .Egg(Bead, at + new Vector3(-0.05f, 0.1f, 0.8f) * radius, new Vector3(0.5f, 0.56f, 0.3f) * radius)
        .Ball(Cream, at + new Vector3(-0.18f, 0.32f, 1) * radius, radius * 0.14f);

    static Tailor Muzzle(this Tailor t, float wide) => t.Egg(Trim, new(0, 1.335f, 0.315f), new(wide, 0.068f, 0.085f))
        .Egg(Bead, new(0, 1.365f, 0.385f), new(0.042f, 0.027f, 0.028f));

    /// <summary>
    /// The length counts from z 0.32, so 0.21 puts the tip at 0.53.
    /// </summary>
    static Tailor Beak(this Tailor t, float length) => t.Spike(Brass, new(0, 1.325f, 0.3f), new(0, 1.3f, 0.32f + length), 0.105f, 0.06f);

    static Tailor RoundEars(this Tailor t, Vector3 at, float radius, CubBone bone = LeftEar)
    {
        // The inner disc reaches 0.34 + 0.26 = 0.6 of the radius forward, against 0.52 for the
        // outer one, so it shows in front.
        t.On(bone).Both.Egg(Fur, at, new Vector3(1, 1, 0.52f) * radius)
            .Egg(Trim, at + Vector3.UnitZ * radius * 0.34f, new Vector3(0.6f, 0.6f, 0.26f) * radius);
        return t;
    }
}
