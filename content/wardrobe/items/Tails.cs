/*
 * Builds tails out of tubes, spikes and balls on the Tail bone, behind the body at negative z.
 * Long tails are tubes that start at Root and run through a few points, thinning towards the end,
 * with tufts or fins placed at the last points. Those ends are typed by hand, so moving a tube's
 * end means moving its tuft too.
 */
using static KZ.Content.CubBone;
using static KZ.Content.Felt;

namespace KZ.Content;

/// <summary>Recipes for animals' tails. They are skinned to the bone of the cub's own tail, and wag with it.</summary>
static class Tails
{
    /// <summary>
    /// The point where tube tails leave the body. Penguin uses it with a lower y.
    /// </summary>
    static readonly Vector3 Root = new(0, 0.42f, -0.27f);

    public static void Stub(Tailor t) => t.On(Tail).Ball(Fur, new(0, 0.43f, -0.37f), 0.115f);

    public static void Chicken(Tailor t)
    {
        // Five feathers fan out, rolled from 48 to -48 degrees. The i * i term lowers the
        // outermost to 0.512, and odd ones take the Trim felt.
        for (var i = -2; i <= 2; i++)
            t.On(Tail).Egg(i % 2 == 0 ? Fur : Trim, new(i * 0.085f, 0.6f - i * i * 0.022f, -0.47f), new(0.07f, 0.22f, 0.06f),
                new(-38, 0, -i * 24));
    }

    public static void Dino(Tailor t)
    {
        t.On(Tail).Tube(Fur, 0.18f, 0.04f, Root, new(0, 0.33f, -0.52f), new(0, 0.31f, -0.74f), new(0, 0.39f, -0.92f))
            .Spike(Trim, new(0, 0.45f, -0.52f), new(0, 0.62f, -0.58f), 0.045f, 0.085f)
            .Spike(Trim, new(0, 0.38f, -0.72f), new(0, 0.52f, -0.73f), 0.035f, 0.065f);
        // This spike is up on the back, so it goes on the Waist bone and stays still while the
        // tail wags.
        t.On(Waist).Spike(Trim, new(0, 0.68f, -0.29f), new(0, 0.74f, -0.49f), 0.05f, 0.095f);
    }

    public static void Cat(Tailor t) => t.On(Tail)
        .Tube(Fur, 0.068f, 0.06f, Root, new(0.04f, 0.4f, -0.5f), new(0.2f, 0.55f, -0.62f), new(0.3f, 0.78f, -0.58f),
            new(0.42f, 0.88f, -0.6f))
        .Ball(Trim, new(0.43f, 0.885f, -0.6f), 0.07f);

    public static void Lion(Tailor t) => t.On(Tail)
        .Tube(Fur, 0.05f, 0.035f, Root, new(0.03f, 0.36f, -0.5f), new(0.14f, 0.44f, -0.66f), new(0.2f, 0.6f, -0.7f))
        .Egg(DarkFur, new(0.215f, 0.67f, -0.7f), new(0.095f, 0.125f, 0.095f), new(0, 0, -12));

    public static void Tassel(Tailor t) => t.On(Tail).Tube(Fur, 0.05f, 0.028f, Root, new(0, 0.44f, -0.44f), new(0.03f, 0.35f, -0.53f))
        .Spike(Cocoa.Dyeable, new(0.03f, 0.36f, -0.53f), new(0.05f, 0.2f, -0.57f), 0.06f, 0.06f);

    public static void Penguin(Tailor t) => t.On(Tail).Spike(Fur, Root with { Y = 0.38f }, new(0, 0.27f, -0.6f), 0.18f, 0.1f);

    public static void Rabbit(Tailor t)
    {
        t.On(Tail).Ball(Trim, new(0, 0.44f, -0.4f), 0.115f);
        // The step of 1.047 is about a sixth of a turn in radians. The balls are 0.08 apart with a
        // radius of 0.07, so they merge into a fluffy ring round the large one.
        for (var i = 0; i < 6; i++) t.On(Tail).Ball(Trim,
            new(MathF.Sin(i * 1.047f) * 0.08f, 0.44f + MathF.Cos(i * 1.047f) * 0.08f, -0.41f), 0.07f);
    }

    public static void Shark(Tailor t) => t.On(Tail).Tube(Fur, 0.17f, 0.06f, Root, new(0, 0.39f, -0.5f), new(0, 0.44f, -0.7f))
        .Spike(Fur, new(0, 0.43f, -0.68f), new(0, 0.79f, -0.88f), 0.05f, 0.11f)
        .Spike(Fur, new(0, 0.45f, -0.68f), new(0, 0.2f, -0.86f), 0.05f, 0.095f);

    /// <summary>
    /// From the third point on, z stays at -0.56, so the curl lies flat and faces the viewer
    /// behind.
    /// </summary>
    public static void Monkey(Tailor t) => t.On(Tail).Tube(Fur, 0.052f, 0.04f, Root, new(0.06f, 0.38f, -0.48f), new(0.34f, 0.46f, -0.56f),
        new(0.55f, 0.68f, -0.56f), new(0.5f, 0.88f, -0.56f), new(0.33f, 0.88f, -0.56f), new(0.3f, 0.73f, -0.56f),
            new(0.41f, 0.71f, -0.56f));
}
