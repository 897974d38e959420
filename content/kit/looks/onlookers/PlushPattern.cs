/*
 * Sews one plush animal from simple solids into three sets, Body, Head and Arm, which
 * PlushOnlooker shows as separately moving parts. The constructor does the sewing: it picks the
 * colours, makes the torso and limbs, then runs the method for the given kind, which adds the head
 * and special features and may move Nape or Crown. Coordinates in Head count from Nape, those in
 * Arm from the shoulder and those in Body from the seat. Onlookers also reads the two colour
 * methods for its simple crowd animals, so a new colour there shows in both.
 */
namespace KZ.Content;

/// <summary>
/// The sewing pattern of a plush animal. The animal sits on the origin and looks along z; head and arms lie round their own joints.
/// </summary>
public sealed class PlushPattern
{
    /// <summary>The height of a bear, before scaling.</summary>
    public const float Height = 3.3f;

    static readonly Colour Milk = new(0.86f, 0.80f, 0.70f);

    readonly Stuff fur, pale;
    readonly bool asleep;

    /// <param name="asleep">Whether the eyes are stitched shut.</param>
    public PlushPattern(Animal animal, bool asleep = false)
    {
        // Must be set before the kind's method runs below, because Eyes reads it while sewing.
        this.asleep = asleep;
        (fur, pale) = (Stuff.Plush.Dyed(FurOf(animal)), Stuff.Plush.Dyed(BellyOf(animal)));
        // The belly reaches z 0.52 + 0.36 = 0.88, the fur only 0.78, so the pale patch stands out
        // in front.
        Body.Egg(fur, new(0, 0.92f, 0), new(0.88f, 0.98f, 0.78f), sides: 20)
            .Egg(pale, new(0, 0.85f, 0.52f), new(0.56f, 0.64f, 0.36f), sides: 20);
        // One arm shape serves both sides and is not mirrored, so it must stay symmetrical in x.
        // Flippered kinds skip Limbs and so get no legs from it; Penguin adds its own feet.
        if (animal is Animal.Penguin or Animal.Seal) Arm.Egg(fur, new(0, -0.48f, 0), new(0.13f, 0.62f, 0.32f), sides: 12);
        else Limbs(animal == Animal.Giraffe ? Dyes.Cocoa : Milk);
        // The last case takes Hippo and any value not named above, so a kind added to the enum
        // would be sewn as a hippo until it gets a case here.
        Action sew = animal switch
        {
            Animal.Giraffe => Giraffe,
            Animal.Elephant => Elephant,
            Animal.Lion => Lion,
            Animal.Bear => Bear,
            Animal.Penguin => Penguin,
            Animal.Seal => Seal,
            Animal.Beaver => Beaver,
            _ => Hippo,
        };
        sew();
    }

    public StuffSet Body { get; } = new();
    public StuffSet Head { get; } = new();

    /// <summary>The shape of either arm, hanging straight down.</summary>
    public StuffSet Arm { get; } = new();

    /// <summary>The joint of the head.</summary>
    public Vector3 Nape { get; private set; } = new(0, 1.7f, 0.05f);

    /// <summary>The joint of the right arm.</summary>
    public static Vector3 Shoulder => new(0.68f, 1.45f, 0.12f);

    /// <summary>The place of a hat, relative to the nape.</summary>
    public Vector3 Crown { get; private set; } = new(0, 1.3f, 0);

    public static Colour FurOf(Animal animal) => animal switch
    {
        Animal.Giraffe => new(0.83f, 0.68f, 0.39f),
        Animal.Elephant => new(0.51f, 0.58f, 0.70f),
        Animal.Lion => Dyes.Honey,
        Animal.Bear => new(0.58f, 0.43f, 0.33f),
        Animal.Penguin => new(0.22f, 0.26f, 0.37f),
        Animal.Seal => new(0.68f, 0.72f, 0.76f),
        Animal.Beaver => new(0.57f, 0.35f, 0.23f),
        _ => new(0.60f, 0.52f, 0.70f),
    };

    public static Colour BellyOf(Animal animal) => animal switch
    {
        Animal.Penguin or Animal.Seal => Dyes.White,
        Animal.Elephant or Animal.Hippo => new(0.78f, 0.66f, 0.70f),
        _ => Milk,
    };

    static Stuff Thread => Stuff.Plush.Dyed(Dyes.Ink);

    void Giraffe()
    {
        // The neck is 2.4 long round y 2.5, so it ends near 3.7. The joint lies 0.2 lower, which
        // keeps the head overlapping the neck as it turns.
        Nape = new(0, 3.5f, 0.2f);
        Crown = new(0, 0.95f, 0);
        var patch = Stuff.Plush.Dyed(new(0.62f, 0.40f, 0.25f));
        Body.Add(fur, MeshKit.Cone(0.5f, 0.3f, 2.4f, 0, 14), new(0, 2.5f, 0.1f), new(5, 0, 0));
        for (var i = 0; i < 14; i++)
        {
            // The patches follow the neck's surface: its radius shrinks from 0.5 by 1/12 per unit
            // of height above 1.3, and its lean of 5 degrees shifts z by 0.087 per unit. The
            // first, at 1.85, gets radius 0.454 and shift 0.043. Steps of 137 degrees keep them
            // from lining up in columns. These numbers must change together with the cone's.
            var height = 1.85f + i * 0.11f;
            var place = Seats.PointAt(i * 137, 0.5f - (height - 1.3f) / 12, height) + new Vector3(0, 0, 0.1f + (height - 2.5f) * 0.087f);
            Body.Egg(patch, place, new(0.14f, 0.17f, 0.04f), new(-4, i * 137, 0), 8);
        }
        Head.Egg(fur, new(0, 0.42f, 0.05f), new(0.62f, 0.56f, 0.6f), sides: 20).Egg(pale, new(0, 0.16f, 0.56f), new(0.52f, 0.37f, 0.46f));
        Pair(side => Head
            .Rod(fur, 0.07f, new(side * 0.22f, 0.85f, -0.05f), new(side * 0.32f, 1.3f, -0.1f))
            .Ball(patch, new(side * 0.33f, 1.34f, -0.1f), 0.13f, 10)
            .Egg(fur, new(side * 0.8f, 0.7f, -0.05f), new(0.32f, 0.17f, 0.1f), new(0, 0, side * 20), 10)
            .Egg(patch, new(side * 0.17f, 0.33f, 0.94f), new(0.05f, 0.06f, 0.04f), sides: 8));
        Eyes(new(0.33f, 0.64f, 0.5f), 0.12f);
        Smile(new(0, 0.02f, 0.99f), 0.26f, 0.1f);
    }

    void Elephant()
    {
        Skull(new(0.82f, 0.75f, 0.72f));
        // The trunk starts at z 0.5, inside the skull, whose front is at 0.75, so its open end is
        // hidden.
        Head.Add(fur, MeshKit.Tube(MeshKit.Smooth([new(0, 0.6f, 0.5f), new(0, 0.35f, 0.95f), new(0, 0.12f, 1.3f), new(0, 0.3f, 1.66f),
            new(0, 0.66f, 1.72f)], 3), 0.21f, 10));
        Pair(side => Head
            .Egg(fur, new(side * 1.2f, 0.72f, -0.12f), new(0.68f, 0.8f, 0.13f), new(0, side * -15, side * -10))
            .Egg(Stuff.Canvas.Dyed(Dyes.Pink).Printed(Print.Dots(Dyes.White, 0.26f)), new(side * 1.22f, 0.7f, -0.04f),
                new(0.48f, 0.6f, 0.11f), new(0, side * -15, side * -10)));
        Eyes(new(0.42f, 0.84f, 0.6f), 0.14f);
    }

    void Lion()
    {
        Skull(new(0.76f, 0.7f, 0.66f));
        // The mane is a ring of balls counted from the top. As 11 is odd, the first and last are
        // neighbours of the same colour.
        for (var i = 0; i < 11; i++)
        {
            var (sine, cosine) = MathF.SinCos(MathF.Tau * i / 11);
            Head.Ball(Stuff.Yarn.Scaled(0.5f)
                .Dyed(i % 2 == 0 ? Dyes.Brick : new(0.7f, 0.43f, 0.26f)), new(sine * 0.82f, 0.65f + cosine * 0.78f, -0.14f), 0.38f, 12);
        }
        RoundEars(new(0.58f, 1.22f, 0.22f), 0.22f);
        Cheeks(0.64f);
        Eyes(new(0.31f, 0.82f, 0.59f), 0.125f);
        Crown = new(0, 1.65f, -0.1f);
    }

    void Bear()
    {
        Skull(new(0.85f, 0.75f, 0.72f));
        // The ears end at 1.7 + 1.26 + 0.32 = 3.28 above the seat, which is about Height, the
        // measure by which Onlookers scales every animal.
        RoundEars(new(0.64f, 1.26f, -0.05f), 0.32f);
        Head.Egg(pale, new(0, 0.42f, 0.62f), new(0.38f, 0.3f, 0.28f)).Egg(Thread, new(0, 0.56f, 0.86f), new(0.14f, 0.1f, 0.08f), sides: 10);
        Smile(new(0, 0.3f, 0.88f), 0.17f, 0.05f);
        Eyes(new(0.36f, 0.82f, 0.63f), 0.13f);
        var ribbon = Stuff.Canvas.Dyed(Dyes.Teal).Printed(Print.Dots(Dyes.White, 0.26f));
        Pair(side => Body.Egg(ribbon, new(side * 0.25f, 1.58f, 0.6f), new(0.27f, 0.18f, 0.1f), new(-20, side * 15, 0), 10));
    }

    void Penguin()
    {
        var orange = Stuff.Felt.Dyed(new(0.87f, 0.58f, 0.26f)).Scaled(0.5f);
        Skull(new(0.76f, 0.72f, 0.7f));
        Head.Egg(orange, new(0, 0.5f, 0.76f), new(0.22f, 0.11f, 0.28f), sides: 12);
        Pair(side =>
        {
            Head.Egg(pale, new(side * 0.25f, 0.62f, 0.5f), new(0.37f, 0.43f, 0.25f), new(0, side * 22, 0));
            Body.Egg(orange, new(side * 0.42f, 0.1f, 0.72f), new(0.3f, 0.11f, 0.42f), new(0, side * 20, 0), 12);
        });
        Eyes(new(0.29f, 0.74f, 0.72f), 0.115f);
        var scarf = Stuff.Knit.Dyed(Dyes.Coral).Scaled(0.6f);
        Body.Add(scarf, MeshKit.Ring(0.56f, 0.17f, 18), new(0, 1.66f, 0.04f))
            .Box(scarf, new(0.36f, 1.28f, 0.72f), new(0.34f, 0.75f, 0.12f), new(-20, 20, 8));
    }

    void Seal()
    {
        Skull(new(0.76f, 0.68f, 0.7f));
        Cheeks(0.66f);
        Eyes(new(0.35f, 0.82f, 0.6f), 0.15f);
        Body.Egg(fur, new(0.55f, 0.42f, -0.45f), new(1, 0.44f, 0.55f), new(0, 20, 0));
        Pair(side =>
        {
            // Both tail flippers lie at the same x, on the animal's right. Here the side only
            // shifts them in z and turns them to 50 or -10 degrees, so that they fan out.
            Body.Egg(fur, new(1.6f, 0.55f, -0.75f + side * 0.22f), new(0.45f, 0.1f, 0.24f), new(0, 20 - side * 30, 35), 10);
            // Whisker roots are 0.05 apart and tips 0.16, so the three spread: the top one rises
            // from 0.48 to 0.58.
            for (var i = -1; i <= 1; i++) Head.Rod(Thread, 0.014f, new(side * 0.3f, 0.43f + i * 0.05f, 0.8f),
                new(side * 0.85f, 0.42f + i * 0.16f, 0.76f));
        });
        Crown = new(0, 1.24f, 0);
    }

    void Beaver()
    {
        Skull(new(0.8f, 0.7f, 0.7f));
        RoundEars(new(0.66f, 1.1f, -0.05f), 0.18f);
        Cheeks(0.66f);
        Pair(side => Head.Box(Stuff.China, new(side * 0.09f, 0.16f, 0.72f), new(0.17f, 0.3f, 0.06f)));
        Eyes(new(0.33f, 0.82f, 0.62f), 0.12f);
        var quilt = Stuff.Canvas.Dyed(Dyes.Walnut).Printed(Print.Checks(Dyes.Cocoa, 0.2f));
        Body.Egg(quilt, new(0.85f, 0.95f, -0.75f), new(0.5f, 0.95f, 0.12f), new(-12, 0, -35));
        Crown = new(0, 1.24f, 0);
    }

    void Hippo()
    {
        Skull(new(0.74f, 0.72f, 0.66f));
        RoundEars(new(0.5f, 1.3f, -0.05f), 0.19f);
        Head.Egg(pale, new(0, 0.3f, 0.58f), new(0.8f, 0.46f, 0.56f), sides: 20);
        Pair(side => Head.Egg(Stuff.Plush.Dyed(Dyes.Plum), new(side * 0.3f, 0.58f, 0.95f), new(0.08f, 0.06f, 0.07f), sides: 8)
            .Box(Stuff.China, new(side * 0.36f, 0.1f, 1.02f), new(0.14f, 0.18f, 0.07f), new(15, side * 20, 0)));
        Smile(new(0, 0.17f, 1.12f), 0.5f, 0.12f);
        Eyes(new(0.28f, 0.96f, 0.54f), 0.12f);
    }

    /// <summary>
    /// Runs the step for the left side, then the right. The step itself must multiply x, and any
    /// yaw or roll to be mirrored, by the side it is given.
    /// </summary>
    static void Pair(Action<float> sew)
    {
        sew(-1);
        sew(1);
    }

    void Limbs(Colour soles)
    {
        Arm.Egg(fur, new(0, -0.42f, 0), new(0.27f, 0.58f, 0.28f), sides: 12);
        // The sole's centre lies 0.57 along the foot's axis, turned by 22 degrees: x 0.62 + 0.57 *
        // 0.375 = 0.83. With its depth of 0.11 it reaches 0.68, just past the foot's 0.66.
        Pair(side => Body
            .Egg(fur, new(side * 0.62f, 0.33f, 0.62f), new(0.35f, 0.34f, 0.66f), new(0, side * 22, 0), 14)
            .Egg(Stuff.Plush.Dyed(soles), new(side * 0.83f, 0.37f, 1.15f), new(0.23f, 0.25f, 0.11f), new(0, side * 22, 0), 12));
    }

    /// <summary>
    /// The centre is fixed, so the radii alone decide where the face and top lie: a bear's front is
    /// at 0.03 + 0.72 = 0.75 and its top at 1.37. Features and Crown are placed by hand against
    /// these and don't follow a change of radii.
    /// </summary>
    void Skull(Vector3 radii) => Head.Egg(fur, new(0, 0.62f, 0.03f), radii, sides: 24);

    /// <summary>
    /// Takes the position of the right ear. The lining reaches 0.65 of the radius forward and the
    /// fur 0.55, so it shows only from the front.
    /// </summary>
    void RoundEars(Vector3 at, float radius) => Pair(side => Head
        .Egg(fur, at with { X = at.X * side }, new(radius, radius, radius * 0.55f), sides: 12)
        .Egg(pale, new(at.X * side, at.Y, at.Z + radius * 0.35f), new Vector3(0.6f, 0.6f, 0.3f) * radius, sides: 10));

    void Cheeks(float forward)
    {
        Pair(side => Head.Egg(pale, new(side * 0.19f, 0.4f, forward), new(0.25f, 0.2f, 0.2f), sides: 12));
        Head.Egg(Thread, new(0, 0.57f, forward + 0.15f), new(0.14f, 0.1f, 0.09f), sides: 10);
    }

    /// <summary>
    /// Seven points form a parabola that rises and recedes towards its ends, to follow a round
    /// muzzle. For the hippo's half 0.5 and bend 0.12, the ends lie 0.096 higher and 0.108 further
    /// back than the middle.
    /// </summary>
    void Smile(Vector3 middle, float half, float bend) => Head.Rod(Thread, 0.022f,
        [.. Enumerable.Range(-3, 7).Select(i => middle + new Vector3(i / 3f * half, i * i / 9f * bend * 0.8f, -i * i / 9f * bend * 0.9f))]);

    /// <summary>Adds button eyes with a raised rim, two holes and a highlight, or the lids of a sleeper.</summary>
    void Eyes(Vector3 at, float radius) => Pair(side =>
    {
        if (asleep)
        {
            var lid = MeshKit.Smooth([new(-radius * 1.1f, radius * 0.3f, 0), new(0, -radius * 0.4f, 0.03f),
                new(radius * 1.1f, radius * 0.3f, 0)], 3);
            Head.Add(Thread, MeshKit.Tube(lid, 0.03f, 6), new(at.X * side, at.Y, at.Z + 0.025f), new(-12, side * 24, 0));
            return;
        }
        // Pairs of distance from the axis and height. The outline starts below zero, to sink into
        // the head, peaks at the rim and dips towards the middle.
        ReadOnlySpan<Vector2> profile =
            [new(radius, -0.08f), new(radius, 0.02f), new(radius * 0.88f, 0.05f), new(radius * 0.7f, 0.03f), new(0, 0.035f)];
        var button = new StuffSet().Add(Stuff.China.Dyed(Dyes.Ink), MeshKit.Lathe(profile, 14));
        // Before the turn below, the button faces up y and its -z side becomes the top. The
        // highlight's x is not mirrored, so both eyes shine on the same side.
        button.Egg(Stuff.China, new(radius * 0.3f, 0.045f, -radius * 0.32f), new(radius * 0.27f, 0.02f, radius * 0.27f), sides: 8);
        Pair(way => button.Egg(Stuff.China.Dyed(Dyes.Pebble), new(way * radius * 0.24f, 0.035f, radius * 0.2f), new(radius * 0.09f),
            sides: 6));
        // A pitch of 78 rather than 90 degrees leaves the button looking 12 degrees upward, like
        // the lids' -12; the yaw turns each eye outward.
        Head.Add(button, at with { X = at.X * side }, new(78, side * 24, 0));
    });
}
