/*
 * Builds the solid ground of the station and the books and boxes that dress it. Build places the
 * floor, the island and, mirrored, the two side platforms with their stairs, ramps, shoe boxes and
 * mouse holes, and then lays the ruler across as a bridge. Platform tops are at y = 0 and the
 * track floor is at the negative height Floor, so -Floor serves as the thickness of whatever fills
 * the space between. Players stand on unseen floors; the books are only shown on top of them.
 * Climb links join the track floor to the platforms for those who find their way by navigation.
 */
using static KZ.Content.Dyes;
using static KZ.Content.Subway;

namespace KZ.Content;

/// <summary>
/// The fixed parts of the station on which one walks: floor, books, the ruler with its stairs, and the shoe boxes at the far end.
/// </summary>
public static class BookStation
{
    /// <summary>The height of the ruler, which is a bridge.</summary>
    public const float Bridge = 2.4f;

    /// <summary>
    /// Stairs rise from StairsFoot to BridgeFront, where the ruler begins, and the ruler ends at
    /// BridgeBack.
    /// </summary>
    const float BridgeFront = 5.5f, BridgeBack = 7.5f, StairsFoot = 0.7f, BoxTop = 2.4f;

    internal static void Build(Stage stage)
    {
        stage.Floor("Floor", x: 30, z: (Brink, 14), Floor, Stuff.Planks, sills: Edge.Front).Unseen();
        // Things that have fallen into the gap come to rest here, while their place can still be synced.
        stage.Block("Joists", x: 60, y: (-16, -14), z: (-95, Brink), Stuff.Wood).Unseen().Target(false);
        Platform(stage, Island, Teal.Toned(0.9f), Lilac.Toned(0.8f));
        Stairs(stage, x: 0);
        stage.Mirror(side =>
        {
            // For the negative side the interval arrives with its ends reversed; Platform puts
            // them in order.
            Platform(stage, (side * Kerb, side * Back), side < 0 ? Slate : Rose.Toned(0.8f), side < 0 ? Kraft : Pine);
            Stairs(stage, x: side * (Back - 0.9f));
            Bookmark(stage, side);
            // ShoeBox widens its lid by moving From down and To up, so each side passes its
            // interval in ascending order.
            ShoeBox(stage, side < 0 ? (-Drifts - 1, -6.15f) : (6.15f, Drifts + 1), side < 0 ? Sky : Rose);
            Hole(stage, side * 12.5f);
            // Links lead from 0.6 outside the platform's edge, on the floor, to 0.6 inside it, on
            // top. These two are on the outer long side, the one below at the near end.
            foreach (var z in (float[])[-5, 0]) Shortcut(stage,
                stage.ClimbLink(new(side * (Back + 0.6f), Floor, z), new(side * (Back - 0.6f), 0, z)));
            Shortcut(stage, stage.ClimbLink(new(side * 7.5f, Floor, -End - 0.6f), new(side * 7.5f, 0, 0.6f - End)));
        });
        ShoeBox(stage, 1.85f, Cream);
        Shortcut(stage, stage.ClimbLink(new(0, Floor, -End - 0.6f), new(0, 0, 0.6f - End)));

        stage.Floor("Ruler", x: Back, z: (BridgeFront, BridgeBack), Bridge, Stuff.Wood.Dyed(Butter), thick: 0.16f).Fades();
        // 37 marks with 36 equal gaps between them. Every fourth, from the third on, is long,
        // which puts a long one in the exact middle, at i = 18.
        stage.VisualOnly(() => stage.Row(37, new(0.5f - Back, Bridge, BridgeBack), new(Back - 0.5f, Bridge, BridgeBack), (at, i) =>
            stage.Block("Mark", (at.X - 0.03f, at.X + 0.03f), (Bridge - 0.05f, Bridge + 0.006f),
                (at.Z - (i % 4 == 2 ? 0.9f : 0.45f), at.Z - 0.06f),
                Stuff.Paper.Dyed(Ink))));
    }

    /// <summary>Builds a platform of two books, end to end.</summary>
    static void Platform(Stage stage, Interval x, Colour near, Colour far)
    {
        // Book and the tape need the smaller end first. With reversed ends their insets would
        // widen the pages and put the tape outside the platform.
        x = (Math.Min(x.From, x.To), Math.Max(x.From, x.To));
        // The solid platform is one unseen floor, so the gap of 0.04 between the two books can't
        // be felt underfoot.
        stage.Floor("Platform", x, End, top: 0, Stuff.Canvas, thick: -Floor).Unseen();
        stage.VisualOnly(() =>
        {
            Book(stage, x, (-End, -0.02f), near, Print.Picture("Planet book", Planet, 3));
            Book(stage, x, (0.02f, End), far, Print.Border(Butter, 0.1f, 0.55f));
            // Tape runs 0.17 inside each edge that faces a track. The outer edges of the side
            // platforms lie beyond Back - 1 and get none.
            foreach (var edge in (float[])[x.From + 0.17f, x.To - 0.17f])
            {
                if (MathF.Abs(edge) < Back - 1)
                    stage.Block("Tape", (edge - 0.15f, edge + 0.15f), (-0.05f, 0.008f), End - 0.1f, Stuff.Paper.Dangerous());
            }
        });

        static void Planet(Drawing cover)
        {
            var gilt = Butter.WithAlpha(0.55f);
            var tilt = Matrix3x2.CreateScale(0.85f, 0.24f) * Matrix3x2.CreateRotation(0.35f);
            // 19 points at steps of 15 degrees, from 45 down to -225, leave the upper quarter of
            // the ring open, where it would be behind the planet. The scale comes before the
            // rotation: it flattens the circle, and the rotation tilts the ellipse.
            Vector2[] ring = [.. Enumerable.Range(-3, 19).Select(i => Vector2.Transform(Round(-i * MathF.Tau / 24), tilt))];
            cover.Disc(default, 0.48f, gilt).Line(ring, 0.09f, Cream.WithAlpha(0.7f))
                .Fill(Outline.Star(4, 0.16f, 0.05f), gilt, new(-0.65f, 0.6f)).Fill(Outline.Star(4, 0.13f, 0.04f), gilt, new(0.65f, -0.55f));

            static Vector2 Round(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));
        }
    }

    /// <summary>
    /// Builds a closed book from Floor up to 0: two covers of 0.15 and, set back by 0.07 on all
    /// sides, the pages between them. Needs x and z in ascending order.
    /// </summary>
    static void Book(Stage stage, Interval x, Interval z, Colour dye, Print title)
    {
        const float board = 0.15f, inset = 0.07f;
        var cloth = Stuff.Canvas.Dyed(dye);
        stage.Block("Cover", x, (-board, 0), z, cloth.Printed(title.On(Faces.Top)));
        stage.Block("Cover", x, (Floor, Floor + board), z, cloth);
        stage.Block("Pages", (x.From + inset, x.To - inset), (Floor + board, -board), (z.From + inset, z.To - inset),
            Stuff.Paper.Dyed(Cream).Printed(Print.Stripes(Kraft, 0.04f, slant: 90, share: 0.25f)));
        // Slightly smaller than the covers, so that no two faces lie in one plane and flicker.
        stage.Block("Spine", (x.From + 0.01f, x.From + 0.25f), (Floor + 0.02f, -0.02f), (z.From + 0.01f, z.To - 0.01f), cloth);
    }

    static void Stairs(Stage stage, float x) =>
        stage.Stairs("Stairs", new(x, 0, StairsFoot), new(x, Bridge, BridgeFront), 1.7f, Stuff.Wood.Dyed(Honey)).Fades();

    /// <summary>Builds the way up from the far end of a track, between the side platform and the shoe box.</summary>
    static void Bookmark(Stage stage, float side)
    {
        // A gap before the shoe box would catch whoever falls into it.
        const float middle = (End + Portal) / 2;
        var card = Stuff.Felt.Dyed(Coral).Printed(Print.Dots(Cream, 0.5f).On(Faces.Top));
        // The ramp fills the whole depth between the platform's end and the shoe box. It climbs
        // outwards from the track floor to y = 0 at 8.1, where the block below takes over, level
        // with the platform.
        stage.Ramp("Bookmark", new(side * (Kerb + 0.1f), Floor, middle), new(side * 8.1f, 0, middle), Portal - End, card, thick: 0.12f);
        stage.Floor("Block", (side * 8.1f, side * Back), (End, Portal), top: 0, Stuff.Wood.Dyed(Sage), thick: -Floor);
    }

    /// <summary>
    /// The box starts at Portal and reaches 6 back. Its lid is 0.06 larger all round and 0.03
    /// higher, so it encloses the box without shared faces.
    /// </summary>
    static void ShoeBox(Stage stage, Interval x, Colour dye)
    {
        stage.Block("Shoe box", x, (Floor, BoxTop), (Portal, Portal + 6), Stuff.Cardboard).Ungrabbable();
        stage.Block("Lid", (x.From - 0.06f, x.To + 0.06f), (BoxTop - 0.7f, BoxTop + 0.03f), (Portal - 0.06f, Portal + 6.06f),
            Stuff.Cardboard.Dyed(dye).Printed(Print.Dots(White, 0.9f))).Scenery();
    }

    static void Hole(Stage stage, float x)
    {
        var door = new Vector3(x, Floor, Portal - 0.6f);
        // Two mice share this door. The first starts 1 before it, the second 9 before it and 1.4
        // nearer the middle of the station: for x = 12.5 at 11.1, for -12.5 at -11.1.
        for (var i = 0; i < 2; i++) TinMouse.Add(stage, door - new Vector3(MathF.Sign(x) * i * 1.4f, 0, 1 + i * 8), 180, door);
        // The half circle runs from 180 to 0 degrees at a height of 0.7, so the arch goes up the
        // left side, peaks at 1.4 and comes down on the right.
        Vector2[] arch = [new(-0.7f, 0), .. Enumerable.Range(0, 9).Select(static i => MathF.SinCos(MathF.PI * (1 - i / 8f)))
            .Select(static way => new Vector2(way.Cos * 0.7f, 0.7f + way.Sin * 0.7f)), new(0.7f, 0)];
        // A flat piece of dark felt at the box's front, not an opening; nothing can pass through.
        stage.Extrusion("Hole", new(x, Floor, Portal - 0.01f), arch, 0.03f, Stuff.Felt.Dyed(Ink.Toned(0.3f))).Scenery();
    }
}
