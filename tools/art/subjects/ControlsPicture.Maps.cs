/*
 * Draws one device for the settings page, a pad or a keyboard with its mouse, with a line from a
 * button to the place of its label. Buttons are written down in units of the page; DrawMap turns
 * them into pixels once and hands them to Wire, which expects pixels. The casing is laid first,
 * then lines, caps and signs, because what is drawn later covers what lies below.
 */
using KZ.Content.Interface;
using KZ.UI;

namespace KZ.Art;

// Pictures of a single device, for the settings: the lines end where the page puts its labels.
static partial class ControlsPicture
{
    /// <summary>
    /// Pixels to a unit of the page. Only places, sizes and ways are multiplied by it; the width of
    /// a line, the bevels and the size of the signs are in pixels already.
    /// </summary>
    const float MapScale = 2;

    static Colour Looking => new(0.55f, 0.92f, 0.9f);
    static Colour Minor => new(0.86f, 0.8f, 0.96f);

    /// <summary>Measures are units of the page here, from the lower left of a picture of 860 by 440.</summary>
    public static Sheet DrawMap(string device)
    {
        var size = new Vector2(ControlMaps.Width, ControlMaps.Height) * MapScale;
        var sheet = new Sheet((int)size.X, (int)size.Y)
            .Fill(HouseStyle.Well, at => FlatShapes.Rounded(at - size / 2, size / 2 - new Vector2(11), 72)).Outlined(9, Studio.Cream);
        // The copy leaves colour and sign alone. A cap of 44 by 26 at (336, 338) becomes 88 by 52
        // at (672, 676).
        var buttons = (device == "keys" ? KeysMap() : PadMap(lettered: device == "letters")).Select(static button => button with
        {
            At = button.At * MapScale,
            Size = button.Size * MapScale,
            Way = Array.ConvertAll(button.Way, static point => point * MapScale),
        }).ToArray();
        Lay(sheet, device == "keys" ? KeyboardCasing : PadCasing);
        Wire(sheet, buttons);
        // Has to follow Wire, whose caps would otherwise cover the shapes.
        if (device == "shapes") Shapes(sheet, buttons);
        return sheet;
    }

    /// <summary>
    /// In units of the page, as To needs it, since DrawMap scales the finished way. To wants at
    /// least one point, and when that point is already at the label's height it yields the same
    /// point twice, which Distance passes over.
    /// </summary>
    static Vector2 Label(int place) => ControlMaps.Anchor(place);

    /// <summary>The last stretch of a line: from a point, up or down to its label's height, and over.</summary>
    static Vector2[] To(int place, params Vector2[] way) => [.. way, way[^1] with { Y = Label(place).Y }, Label(place)];

    /// <summary>
    /// The last four must stay north, east, south and west, because Shapes picks them by their
    /// position in the array.
    /// </summary>
    static Button[] PadMap(bool lettered) =>
    [
        new(new(336, 338), new(44, 26), Minor, lettered ? "LT" : "L2", To(0, new Vector2(336, 360))),
        new(new(326, 310), new(66, 24), Punching, lettered ? "LB" : "L1", To(1, new Vector2(250, 310))),
        new(new(330, 246), new(54), Walking, "", To(2, new Vector2(238, 246))),
        new(new(378, 198), new(44, 15), Looking, "", To(3, new Vector2(378, 198) - new Vector2(40, 0))), new(new(378, 198), new(15, 44), Unused),
        new(new(430, 262), new(26, 14), Minor, "", To(4, new Vector2(430, 200))),
        new(new(524, 338), new(44, 26), Unused), new(new(474, 196), new(38), Unused),
        new(new(534, 310), new(66, 24), Punching, lettered ? "RB" : "R1", To(5, new Vector2(600, 310))),
        new(new(536, 272), new(30), Lifting, lettered ? "Y" : "", To(6, new Vector2(622, 272))),
        new(new(564, 244), new(30), Butting, lettered ? "B" : "", To(7, new Vector2(622, 244))),
        new(new(536, 216), new(30), Jumping, lettered ? "A" : "", To(8, new Vector2(536, 180))),
        new(new(508, 244), new(30), Kicking, lettered ? "X" : "", To(9, new Vector2(508, 180))),
    ];

    static IEnumerable<Button> KeysMap()
    {
        for (var row = 0; row < 3; row++)
            for (var column = row; column < 9; column++)
            {
                // Each row starts 34 further right than the one above: 262, 296, 330. The odd 26.1
                // keeps the cap square: at twice the size an even 26 by 26 would be above the 41
                // pixels from which Cap makes equal sides round.
                var key = new Button(new(262 + column * 29 + row * 5, 236 - row * 29), new(26, 26.1f), Walking);
                // The caps are listed in pixels and compared exactly, so this place has to match
                // theirs to the last digit; only the lookup is scaled here. A letter without an
                // arm of its own keeps the colour of walking and gets no line.
                yield return KeyAt(Artwork.KeysMap, key.At * MapScale) switch
                {
                    Key.None => key with { Colour = Unused },
                    Key.Q => key with { Colour = Minor, Way = To(1, key.At) },
                    Key.A => key with { Way = To(2, key.At with { X = 226 }) },
                    Key.M => key with { Colour = Kicking, Way = To(8, key.At + new Vector2(0, -66), new(622, 112)) },
                    _ => key,
                };
            }
        yield return new(new(330, 268), new(44, 24), Minor, "Esc", To(0, new Vector2(330, 290)));
        yield return new(new(280, 178), new(62, 26), Lifting, "Shift", To(3, new Vector2(228, 178)));
        yield return new(new(274, 149), new(50, 26), Butting, "Ctrl", To(4, new Vector2(274, 120)));
        yield return new(new(390, 149), new(130, 26), Jumping, "", To(9, new Vector2(390, 120)));
        // Has no line of its own; the shared colour ties it to its neighbour, whose line serves
        // both.
        yield return new(new(548, 149), new(26, 26.1f), Looking, "<");
        yield return new(new(577, 149), new(26, 26.1f), Looking, ">", To(7, new Vector2(577, 180)));
        yield return new(new(500, 336), new(28, 42), Punching, "", To(5, new Vector2(500, 360)));
        yield return new(new(531, 336), new(28, 42), Punching, "", To(6, new Vector2(600, 336)));
    }

    static void PadCasing()
    {
        // The right half, from the lower middle outwards and up. Its mirror image is added in
        // reverse, so that the outline runs round without crossing itself, and 430 moves it to the
        // middle of the page.
        Vector2[] half = [new(46, 168), new(92, 112), new(166, 124), new(160, 226), new(140, 304)];
        Vector2[] pad = [.. half, .. half.Reverse().Select(static corner => corner with { X = -corner.X })];
        Slab(Outline.Rounded([.. pad.Select(static corner => (corner + new Vector2(430, 0)) * MapScale)], 80, 10), default, Casing, 18);
    }

    static void KeyboardCasing()
    {
        // These measures are pixels, not units of the page. The mouse's middle, 1031, is twice
        // 515.5, halfway between its buttons at 500 and 531.
        Slab(Outline.Rounded(Outline.Rectangle(728, 320), 30, 8), new(840, 416), Casing, 12);
        Slab(Outline.Rounded(Outline.Rectangle(156, 150), 66, 10), new(1031, 664), Casing, 16);
    }

    // North, east, south and west.
    static void Shapes(Sheet sheet, Button[] buttons)
    {
        // Distances in pixels from a button's middle. The cross folds the four quarters into one,
        // so a single stroke to (11, 11) draws both bars.
        Func<Vector2, float>[] shapes =
        [
            static at => FlatShapes.Triangle(at, new(-14, -9), new(0, 15), new(14, -9)), static at => at.Length() - 14,
            static at => FlatShapes.Segment(Vector2.Abs(at), Vector2.Zero, new(11)), static at => FlatShapes.Rounded(at, new(12), 2),
        ];
        // The absolute value turns a filled shape into its edge, 6.4 pixels wide: the circle of
        // radius 14 is inked from 10.8 to 17.2.
        foreach (var (button, shape) in buttons[^4..].Zip(shapes)) sheet.Fill(HouseStyle.Ink, at => MathF.Abs(shape(at - button.At)) - 3.2f);
    }
}
