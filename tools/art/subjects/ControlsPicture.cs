/*
 * Draws the controls as one picture: casings, lines, caps, signs and the stickers of the moves, in
 * that order, since each layer covers the one before. The buttons are plain records listed by
 * device; Wire draws their lines flat and has Lay photograph their caps. Lay and Slab convert
 * between pixels and the studio's metres in such a way that a solid thing lands on the very pixel
 * it was given. The pictures of single devices and of the phone use the same helpers and colours.
 */
using KZ.Content.Interface;
using KZ.UI;
using static KZ.Art.Props;

namespace KZ.Art;

/// <summary>A pad on the left, keyboard and mouse on the right, and a line from each button to its move. A move has one colour on both.</summary>
/// <remarks>All measures are pixels of the picture, from its lower left.</remarks>
static partial class ControlsPicture
{
    const int Width = 1500, Height = 840;
    /// <summary>
    /// Metre is the number of pixels to a metre in the studio. Upper and Lower are the heights of
    /// the two rows of stickers, and Line is half the width of a line. KeyPitch leaves 6 pixels
    /// between keys of 41.
    /// </summary>
    const float Metre = 200, Upper = 700, Lower = 140, Line = 4.5f, KeyPitch = 47;

    static Colour Walking => Colour.White;
    static Colour Jumping => new(0.4f, 0.9f, 0.55f);
    static Colour Kicking => new(0.42f, 0.74f, 1);
    static Colour Lifting => new(1, 0.84f, 0.28f);
    static Colour Butting => new(1, 0.48f, 0.44f);
    static Colour Punching => new(1, 0.58f, 0.92f);
    static Colour Casing => new(0.6f, 0.52f, 0.8f);
    /// <summary>
    /// For caps that do nothing in the game's controls, and for the divider in the middle.
    /// </summary>
    static Colour Unused => new(0.42f, 0.35f, 0.6f);

    /// <summary>A button: its cap, and the line that leaves it.</summary>
    sealed record Button(Vector2 At, Vector2 Size, Colour Colour, string Sign = "", params Vector2[] Way);

    public static Sheet Draw()
    {
        Button[] buttons = [.. PadButtons(), .. Keys(), .. MouseButtons()];
        var size = new Vector2(Width, Height);
        var sheet = new Sheet(Width, Height).Fill(HouseStyle.Well, at => FlatShapes.Rounded(at - size / 2, size / 2 - new Vector2(9), 56))
            .Outlined(7, Studio.Cream).Fill(Unused, static at => FlatShapes.Segment(at, new(740, 60), new(740, Height - 60)) - 2);
        Lay(sheet, Casings);
        Wire(sheet, buttons);

        Show(sheet, Upper, ("golpe", 150), ("agarrar", 365), ("levantar", 605), ("levantar", 870), ("golpe", 1150), ("agarrar", 1365));
        Show(sheet, Lower, ("correr", 125), ("patada", 305), (Pictograms.Jump, 465), ("cabezazo", 630));
        Show(sheet, Lower, ("cabezazo", 850), ("correr", 1030), (Pictograms.Jump, 1180), ("patada", 1360));
        return sheet;
    }

    /// <summary>The lines, and over them the caps with their signs.</summary>
    static void Wire(Sheet sheet, Button[] buttons)
    {
        // A button without a way still gets its cap in the step below.
        foreach (var button in buttons.Where(static button => button.Way.Length > 0))
        {
            // The line starts at the button's middle; the cap laid over it afterwards hides that
            // end.
            Vector2[] way = [button.At, .. button.Way];
            sheet.Fill(button.Colour, at => Distance(at, way) - Line);
        }
        // One build for the whole set, so the studio takes its pair of pictures once and not for
        // each cap.
        Lay(sheet, () => Array.ForEach(buttons, Cap));
        foreach (var button in buttons.Where(static button => button.Sign != "")) Write(sheet, button);
    }

    /// <summary>
    /// Both shoulder buttons do both moves, so their lines form one bar at a height of 575. RB's
    /// line runs left to 240 to meet LB's, then doubles back to 365 and goes up to the second
    /// sticker.
    /// </summary>
    static Button[] PadButtons() =>
    [
        new(new(240, 522), new(104, 40), Punching, "LB", new Vector2(240, 575), new(150, 575), new(150, 600)),
        new(new(490, 522), new(104, 40), Punching, "RB", new Vector2(490, 575), new(240, 575), new(365, 575), new(365, 600)),
        new(new(235, 435), new(84), Walking, "", new Vector2(125, 435), new(125, 250)),
        new(new(452, 432), new(46), Kicking, "X", new Vector2(365, 432), new(365, 300), new(305, 270), new(305, 240)),
        new(new(495, 390), new(46), Jumping, "A", new Vector2(465, 320), new(465, 250)),
        new(new(538, 432), new(46), Butting, "B", new Vector2(630, 432), new(630, 240)),
        new(new(495, 474), new(46), Lifting, "Y", new Vector2(605, 474), new(605, 595)),
        new(new(305, 372), new(62, 22), Unused), new(new(305, 372), new(22, 62), Unused), new(new(415, 372), new(56), Unused),
    ];

    static IEnumerable<Button> Keys()
    {
        for (var row = 0; row < 3; row++)
            for (var column = row == 2 ? 2 : 0; column < 10; column++)
            {
                // Only the middle row is shifted, by 10: its column 2 is at 812 + 94 + 10 = 916,
                // and 495 - 47 = 448 high.
                var at = new Vector2(812 + column * KeyPitch + row % 2 * 10, 495 - row * KeyPitch);
                var key = new Button(at, new Vector2(41), Walking);
                // No sign is set for these keys, as the game writes the letters itself. A place
                // without a cap counts as unused. The 24 in the ways is about half the pitch,
                // which leads a line through the gap between two rows.
                yield return KeyAt(Artwork.Controls, at) switch
                {
                    Key.None => key with { Colour = Unused },
                    Key.M => key with { Colour = Kicking, Way = [new(at.X + 24, at.Y - 24), new(1290, at.Y - 24), new(1290, 300), new(1360, 270), new(1360, 240)] },
                    Key.S => key with { Way = [new(at.X + 13, at.Y - 24), new(at.X + 13, 300), new(1030, 270), new(1030, 250)] },
                    _ => key,
                };
            }
        // The way goes round the casing, whose left edge is at 777 and whose top is at 531, so
        // that it crosses no key.
        yield return new(new(835, 401), new(88, 41), Lifting, "Shift", new Vector2(766, 401), new(766, 560), new(870, 560), new(870, 595));
        yield return new(new(827, 354), new(72, 41), Butting, "Ctrl", new Vector2(827, 240));
        yield return new(new(1060, 354), new(220, 41), Jumping, "", new Vector2(1130, 354), new(1130, 300), new(1180, 275), new(1180, 250));
    }

    /// <summary>The key whose letter the game will write at a place of the picture.</summary>
    static Key KeyAt(string picture, Vector2 at) => KeyCaps.On(picture).FirstOrDefault(cap => cap.At == at).Key;

    /// <summary>
    /// The two lines meet at (1356, 575), so either button leads to both stickers.
    /// </summary>
    static Button[] MouseButtons() =>
    [
        new(new(1356, 468), new(46, 74), Punching, "", new Vector2(1356, 575), new(1150, 575), new(1150, 600)),
        new(new(1406, 468), new(46, 74), Punching, "", new Vector2(1406, 575), new(1356, 575), new(1356, 600)),
    ];

    static void Casings()
    {
        Vector2[] half = [new(70, 335), new(130, 255), new(225, 275), new(215, 400), new(190, 510)];
        Vector2[] pad = [.. half, .. half.Reverse().Select(static corner => corner with { X = -corner.X })];
        // The corners already stand in their final place, hence no offset; the two rectangles
        // below are built round their own middle and moved.
        Slab(Outline.Rounded([.. pad.Select(static corner => corner + new Vector2(365, 0))], 60, 10), default, Casing, 14);
        Slab(Outline.Rounded(Outline.Rectangle(500, 212), 24, 8), new(1027, 425), Casing, 10);
        Slab(Outline.Rounded(Outline.Rectangle(122, 190), 56, 10), new(1381, 425), Casing, 14);
    }

    static void Cap(Button button)
    {
        // A keyboard's keys are the only square caps.
        var round = button.Size.X == button.Size.Y && button.Size.X > 41;
        // A stick of 84 by 84 becomes a circle of radius 42, while a key of 41 by 41 keeps its
        // corners. Larger keys with equal sides would turn round.
        Slab(round ? Outline.Circle(button.Size.X / 2, 40) : Outline.Rounded(Outline.Rectangle(button.Size.X, button.Size.Y), button.Size.Y / 4),
            button.At, button.Colour, 5);
    }

    /// <summary>
    /// Takes pixels and builds in metres: 100 pixels become 0.5. The slab is 0.2 metres thick.
    /// </summary>
    static void Slab(Vector2[] outline, Vector2 at, Colour colour, float bevel) =>
        Put(MeshKit.Extrude([.. outline.Select(static corner => corner / Metre)], 0.2f, bevel / Metre, 4), new Vector3(at / Metre, 0), colour);

    /// <summary>
    /// A sheet of 1500 by 840 shows 7.5 by 4.2 metres and is taken at 3000 by 1680. Halving it
    /// smooths the edges, which CutOut leaves hard. Any pitch would shift the slabs against the
    /// lines painted flat.
    /// </summary>
    static void Lay(Sheet sheet, Action build) =>
        sheet.Draw(Studio.CutOut(build, (sheet.Size / Metre / 2, sheet.Size / Metre), Metre * 2, pitch: 0), sheet.Size / 2, 0.5f);

    static float Distance(Vector2 at, Vector2[] way)
    {
        var nearest = float.MaxValue;
        // Points that repeat are passed over. A way without any real stretch stays at the largest
        // number, so nothing is filled.
        for (var i = 1; i < way.Length; i++)
            if (way[i - 1] != way[i]) nearest = Math.Min(nearest, FlatShapes.Segment(at, way[i - 1], way[i]));
        return nearest;
    }

    static void Write(Sheet sheet, Button button)
    {
        // The letters are made at twice the size and halved: 28 pixels for signs such as Ctrl, 33
        // for one or two letters.
        var mask = Fonts.Default!.Rasterise(button.Sign, button.Sign.Length > 2 ? 56 : 66);
        // The mask counts its rows from the top and the sheet from the bottom, so the rows are
        // turned over.
        sheet.Draw(new Sheet(mask.Width, mask.Height).Paint((x, y) => HouseStyle.Ink.WithAlpha(mask[x, mask.Height - 1 - y])), button.At, 0.5f);
    }

    static void Show(Sheet sheet, float y, params (string Move, float X)[] moves)
    {
        foreach (var (move, x) in moves)
        {
            // Compares with Upper exactly, so pass one of the two constants. Lines reach the upper
            // row from below and the lower one from above: the fitted sheets end at 610 and 245,
            // close to where the lines stop.
            var sticker = Pictograms.Draw(move).Fitted(200, y == Upper ? 200 : 190, y == Upper ? 0 : 14, height01: y == Upper ? 0 : 1);
            sheet.Draw(sticker, new Vector2(x, y + 10), 1);
        }
    }
}
