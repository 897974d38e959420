/*
 * Builds the two logos as scenes, has Studio cut them out and turns them into stickers with a
 * cream edge. Smaller groups inside a scene are built round the origin and then posed or moved as
 * one. The outer cut-out gathers those groups too, so a scene needs no clearing up of its own.
 */
using static KZ.Art.Cub;
using static KZ.Art.Props;

namespace KZ.Art;

/// <summary>The two logos of the start.</summary>
static class Logos
{
    /// <summary>Three bruisers tumble out of a toy box.</summary>
    public static Sheet ToyBox() => Sticker(Studio.CutOut(static () =>
    {
        // Gathered first, so that the turn and the tilt apply to the box as a whole.
        Studio.Gather(Box).SetPose(Vector3.Zero, Maths.FromEuler(0, -14, -3));
        // A smaller z is nearer to the viewer. The front panel is at -0.55, so this cub at -0.35
        // sits inside the box, while the next two tumble in front of it.
        new Cub(Yellow, 0.05f, 2.05f, 174, roll: -8, z: -0.35f).Glad().Sprawl();
        new Cub(Blue, -1.2f, 1.6f, 160, roll: 52, z: -0.8f).Startled().Sprawl();
        new Cub(Red, 1.5f, 1.5f, 200, roll: -118, z: -0.9f).Cheeky().Sprawl();
        Put(ToyProps.Ball(0.26f), new(1.25f, 2.65f, 0), angles: new(-30, 0, 30));
        Put(ToyProps.Crate(0.38f), new(-1, 2.8f, 0), angles: new(-25, 30, 20));
        Star(-1.75f, 0.7f, 0.2f, 15);
        Star(1.95f, 2.2f, 0.17f, -20);
        Star(-1.7f, 2.65f, 0.13f, 30);
    }, (new(0, 1.6f), new(5.6f, 4.2f)), 400, pitch: 14), 1000, 720);

    /// <summary>The game's name: one bruiser hangs from the K, another flies off the last o.</summary>
    public static Sheet Words() => Sticker(Studio.CutOut(static () =>
    {
        var letters = WordMark.Build(new GameObject("Word mark").Transform).Letters;
        // Both cubs are placed by the measured edges of the letters and follow them when the word
        // mark changes.
        Bounds first = letters[0].GetInChildren<MeshRenderer>()!.Bounds, last = letters[^1].GetInChildren<MeshRenderer>()!.Bounds;
        // The mitten reaches for the group's own origin, the point that Large puts on the letter.
        // Growing the group therefore leaves the grip in place while the body hangs 1.35 times
        // 0.92 below it.
        Large(new(first.Min.X + 1.05f, first.Min.Y + 0.3f, first.Min.Z - 0.2f), static () =>
            new Cub(Blue, -0.4f, -0.92f, 172, roll: 12).Startled().Sprawl().Reach(Left, Vector3.Zero));
        Large(new(last.Max.X + 0.85f, last.Centre.Y - 0.45f, last.Min.Z), static () =>
        {
            new Cub(Red, 0, 0, 190, roll: -48).Glad().Sprawl();
            Star(0.45f, -0.7f, 0.15f, 20);
        });
    }, (new(0, 1.5f), new(14, 9)), 190, pitch: 6), 1400, 800);

    static void Large(Vector3 at, Action build)
    {
        // Built at its normal size round the origin, then moved and enlarged; measures inside the
        // build count 1.35 times.
        var group = Studio.Gather(build);
        (group.Position, group.LocalScale) = (at, new Vector3(1.35f));
    }

    /// <summary>
    /// The edge is added after fitting, so its 11 pixels hold for the finished picture whatever the
    /// scale.
    /// </summary>
    static Sheet Sticker(Sheet cutOut, int width, int height) => cutOut.Fitted(width, height, 14).Outlined(11, Studio.Cream);

    static void Box()
    {
        var paint = new Colour(0.5f, 0.36f, 0.8f);
        // One pass makes two opposite walls with their rims, first front and left, then back and
        // right.
        foreach (var side in new[] { -1, 1 })
        {
            Put(MeshKit.Box(new(2, 1.05f, 0.14f), 0.05f, 3), new(0, 0.62f, side * 0.55f), paint);
            Put(MeshKit.Box(new(0.14f, 1.05f, 1.2f), 0.05f, 3), new(side * 0.94f, 0.62f, 0), paint);
            foreach (var y in new[] { 0.14f, 1.14f })
            {
                Put(MeshKit.Box(new(2.16f, 0.18f, 0.22f), 0.07f, 3), new(0, y, side * 0.57f), Wood);
                Put(MeshKit.Box(new(0.22f, 0.18f, 1.3f), 0.07f, 3), new(side * 0.97f, y, 0), Wood);
            }
            // The front panel is 0.14 thick round -0.55, so its face is at -0.62, where both stars
            // and the paw sit.
            Put(Star(0.16f), new(side * 0.66f, 0.64f, -0.62f), Gold, new(0, 0, side * -14));
        }
        // A dark sheet inside, below the rim at 1.14, makes the box look deep.
        Put(MeshKit.Box(1.9f, 0.1f, 1.1f), new(0, 0.7f, 0), paint * 0.3f);
        Put(MeshKit.Box(new(2.16f, 1.2f, 0.16f), 0.07f, 3), new(0, 1.76f, 0.92f), Wood, new(26, 0, 0));
        // Smaller than the wood behind it and 0.02 nearer, so that a frame of about 0.17 shows
        // round the paint.
        Put(MeshKit.Box(new(1.82f, 0.88f, 0.16f), 0.05f, 3), new(0, 1.77f, 0.9f), paint, new(26, 0, 0));

        // A paw on its front.
        var paw = new ToySet().Egg(new(0, 0.52f, 0), new(0.22f, 0.17f, 0.05f), Studio.Cream, sides: 32);
        // Four toes, from -1.5 to 1.5. The square lowers the outer ones: they sit at 0.705 and the
        // inner ones at 0.825.
        for (var toe = -1.5f; toe < 2; toe++)
            paw.Egg(new(toe * 0.17f, 0.88f - toe * toe * 0.06f - 0.04f, 0), new(0.075f, 0.1f, 0.04f), Studio.Cream, new(0, 0, toe * -16), 24);
        Put(paw.Join("Paw"), new(0, 0, -0.62f));
    }
}
