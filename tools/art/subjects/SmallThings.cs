/*
 * Makes small interface pictures as sheets. Each recipe places figures or meshes, Studio.CutOut
 * turns them into a sheet from a given view, and the rest is flat work: scaling, a backdrop, an
 * outline or a new tone. Face and Icon share one portrait; the others each have their own recipe.
 */
using KZ.Content.Interface;
using static KZ.Art.Props;

namespace KZ.Art;

/// <summary>The notice's face, the cursor, the save icon, the loading bar and the pattern behind a stage without a picture.</summary>
static class SmallThings
{
    static Colour Ink => new(0.24f, 0.12f, 0.2f);
    static Colour Sky => new(0.36f, 0.66f, 1);

    /// <summary>The portrait of the start notice, which shows a circle of it that is five sevenths as wide.</summary>
    public static Sheet Face()
    {
        var face = Portrait();
        // The constant -1 counts as inside the shape at each pixel, so the sky colour covers the
        // whole square. Dividing by the portrait's width makes it fill the sheet at whatever size
        // it was cut out.
        return new Sheet(288, 288).Fill(Sky, static _ => -1).Draw(face, new Vector2(144), 288f / face.Width);
    }

    /// <summary>The same face, larger, on a plate with round corners.</summary>
    public static Sheet Icon()
    {
        var face = Portrait();
        // At 352 pixels the portrait is wider than the plate's 256, so its margins fall outside
        // and the face looks closer.
        var plate = new Sheet(256, 256).Fill(Sky, static _ => -1).Draw(face, new Vector2(126, 132), 352f / face.Width);
        return new Sheet(256, 256).Paint((x, y) =>
        {
            // Pixels run from 0 to 255, so 127.5 is the middle. The plate gives the colour and the
            // rounded shape alone decides the alpha.
            var beyond = FlatShapes.Rounded(new Vector2(x - 127.5f, y - 127.5f), new Vector2(128), 52);
            return new Colour(plate[x, y].X, plate[x, y].Y, plate[x, y].Z, FlatShapes.Edge(beyond));
        });
    }

    static Sheet Portrait() =>
        Studio.CutOut(static () => new Cub(Cub.Yellow, 0, 0.56f, 176).Glad().Nod(-4, 0, 7), (new(0, 1.13f), new(1.45f)), 600, pitch: 3);

    /// <summary>The pointer's tip is in the upper left corner.</summary>
    public static Sheet Mitten() => Studio.CutOut(static () => Studio.Gather(static () =>
    {
        // The parts are gathered under one parent, so that the upright mitten can be tilted as a
        // whole.
        Put(MeshKit.Capsule(0.3f, 0.95f), new(0, 0.2f, 0), Colour.White);
        Put(MeshKit.Capsule(0.13f, 0.48f), new(0.32f, 0.1f, -0.1f), Colour.White, new(0, 0, -48));
        Put(MeshKit.Cylinder(0.33f, 0.28f, 0.11f), new(0, -0.3f, 0), Cub.Yellow);
    }).Rotation = Maths.FromEuler(0, 0, 38), (default, new(2)), 200, pitch: 0).Fitted(48, 48, 4).Outlined(2.5f, Ink);

    /// <summary>The key is centred, since it spins while something loads.</summary>
    public static Sheet Key() => Studio.CutOut(static () =>
    {
        foreach (var side in new[] { -1, 1 }) Put(MeshKit.Ring(0.28f, 0.085f), new(side * 0.35f, 0.22f, 0), Gold, new(90, 0, 0));
        Put(MeshKit.Capsule(0.11f, 0.95f), new(0, -0.12f, 0), Gold);
        Put(MeshKit.Cylinder(0.18f, 0.24f, 0.06f), new(0, -0.5f, 0), Coral);
    }, (default, new(2)), 200, pitch: 0).Fitted(128, 128, 8).Outlined(3.5f, Ink);

    public static Sheet Blocks() => Studio.CutOut(static () =>
    {
        // Four paints and three signs first repeat together after twelve blocks, so each pairing
        // occurs once.
        Colour[] paints = [Cub.Red, Cub.Yellow, Cub.Green, Cub.Blue];
        Mesh[] signs = [Star(0.3f), MeshKit.Extrude(Outline.Circle(0.23f), 0.12f), MeshKit.Extrude(Outline.Rounded(Outline.Star(3, 0.32f, 0.17f), 0.04f), 0.12f)];
        for (var i = 0; i < 12; i++)
        {
            var block = Studio.Gather(() =>
            {
                Put(MeshKit.Box(new Vector3(0.86f), 0.12f, 3), Vector3.Zero, paints[i % 4]);
                Put(signs[i % 3], new(0, 0, -0.43f), Studio.Cream);
            });
            // The tilt steps through -5, 0, 5, -2.5 and 2.5 degrees, then starts again: block 3
            // has 21 % 5 = 1, hence -2.5.
            block.SetPose(new(i - 5.5f, 0, 0), Maths.FromEuler(0, 0, i * 7 % 5 * 2.5f - 5));
        }
    }, (default, new(12.4f, 1.4f)), 200, pitch: 8).Fitted(768, 64, 1);

    /// <summary>Pale and without colour: the loading screen tints it.</summary>
    public static Sheet Pattern()
    {
        var toys = Studio.CutOut(static () =>
        {
            for (var i = 0; i < 9 * 5; i++)
            {
                var (column, row) = (i % 9, i / 9);
                // Odd rows are shifted by half a column. The outermost centres lie at 8.5, beyond
                // the view's edge at 8, so the pattern runs off the picture.
                var at = new Vector3(column * 2 - 8.5f + row % 2, row * 2 - 4, 0);
                var roll = i * 47 % 70 - 35;
                // Neighbours in a row differ by 1 and those in the next row by 1, 2 or 3, modulo
                // 5, so no toy touches its own kind.
                switch ((column + row * 2) % 5)
                {
                    case 0: new Cub(Colour.White, at.X, at.Y - 0.2f, Cub.ToViewer, roll).Glad().Sprawl(); break;
                    case 1: Put(Star(0.5f), at, angles: new(0, 0, roll)); break;
                    case 2: Put(BigToys.Duck(), at - new Vector3(0, 0.4f, 0), angles: new(0, 115, roll / 2), scale: 0.55f); break;
                    case 3: Put(ToyProps.Crate(0.75f), at, angles: new(-20, 25, roll)); break;
                    default: Put(ToyProps.Ball(0.45f), at, angles: new(-30, 0, roll)); break;
                }
            }
        }, (default, new(16, 9)), 120, pitch: 0);
        // The toys are cut out at 1920 by 1080 and halved here, which smooths them.
        var small = new Sheet(960, 540).Draw(toys, new Vector2(480, 270), 0.5f);
        // Only green and alpha count, so the result is grey: an opaque pixel with green 0.5 gives
        // 0.78 + 0.15 - 0.04 = 0.89. The factor scales alpha too, hence the reset to 1.
        return new Sheet(960, 540).Paint((x, y) => (Colour.White * (0.78f + 0.3f * small[x, y].Y - 0.04f * small[x, y].W)).WithAlpha(1));
    }
}
