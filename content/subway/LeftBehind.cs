/*
 * Puts toys on the platforms and frees the fixed ones for the end of the round. Build makes four
 * sets, of which AnyOf keeps two. The clock and the books are kinematic and stay put until the
 * final event calls Drop, which is set for the same moment as the suction in VacuumCleaner.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The toys that a child has left under the bed. Each match has other ones.</summary>
static class LeftBehind
{
    /// <summary>
    /// This is 2.15 nearer to the gap than the first starting places, which are at z = -4.6.
    /// </summary>
    const float Front = -6.75f;

    /// <summary>Kilograms of what is fixed until the final event; the suction then moves no more than this.</summary>
    const float Mass = 25;

    public static void Build(Stage stage)
    {
        Piece clock = Clock(stage, new(-7.4f, 0, Front)), books = Storybooks(stage, new(7.4f, 0, Front));
        // Each bracket is one choice, so the six skittles on the two sides stay or go together.
        stage.AnyOf(keep: 2,
            [clock.Object],
            [books.Object],
            [.. Toys.Pyramid(stage, Toys.Crate, new(-1.5f, 0, Front), apart: 0.64f)],
            [.. Spots.Row(3, new(6, 0, 4.3f), new(7.4f, 0, 4.3f)).Points.Select(at => stage.Toy(Toys.Skittle, at)),
                .. Spots.Row(3, new(-7.4f, 0, 4.3f), new(-6, 0, 4.3f)).Points.Select(at => stage.Toy(Toys.Skittle, at))]);
        // The vacuum cleaner must take them along, or they would shelter whoever stands behind them.
        stage.At(100, Escalation.Final, warn: null, () =>
        {
            clock.Drop();
            books.Drop();
        });
    }

    /// <summary>Builds an alarm clock, which gives cover and can be stood on.</summary>
    static Piece Clock(Stage stage, Vector3 foot)
    {
        const float Middle = 0.74f;
        var clock = stage.Group("Alarm clock", foot, new(0, -14, 0));
        // The given point is the foot of the upright cylinder, half its depth below Middle; the
        // turn about its centre then leaves it at Middle. The rim ends at 0.12, and the steel feet
        // bridge the rest.
        clock.Cylinder("Case", new(0, Middle - 0.28f, 0), 0.62f, 0.56f, Stuff.Tin.Dyed(Coral)).Turned(90, 0, 0);
        clock.Mirror(side =>
        {
            clock.Ball("Bell", new(side * 0.36f, 1.3f, 0), 0.22f, Stuff.Steel);
            clock.Rod("Foot", new(side * 0.42f, 0.08f, 0), new(side * 0.3f, 0.3f, 0), 0.08f, Stuff.Steel);
        });
        clock.Cylinder("Face", new(0, Middle - 0.02f, -0.28f), 0.52f, 0.04f, Stuff.Paper.Dyed(Cream)).Turned(90, 0, 0).Scenery();
        // The hands lie at z = -0.31, just before the front of the face at -0.30, or they would
        // sink into it.
        Vector3 middle = new(0, Middle, -0.31f), hour = new(-0.2f, 0.15f, 0), minute = new(0.08f, 0.4f, 0);
        foreach (var hand in (Vector3[])[hour, minute]) clock.Rod("Hand", middle, middle + hand, 0.03f, Stuff.Plastic.Dyed(Ink)).Scenery();
        return clock.Kinematic(Mass).NavObstacle();
    }

    static Piece Storybooks(Stage stage, Vector3 foot)
    {
        var pile = stage.Group("Storybooks", foot, new(0, 8, 0));
        Book(0, 2.3f, 1.5f, Lilac, turn: 0);
        // Starts 0.02 above the lower book, which is 0.4 high.
        Book(0.42f, 1.9f, 1.3f, Apricot, turn: 16);
        return pile.Kinematic(Mass).NavObstacle();

        void Book(float y, float width, float depth, Colour dye, float turn)
        {
            const float height = 0.4f, board = 0.06f;
            var book = pile.Group("Book", new(0, y, 0), new(0, turn, 0)).Merged();
            // This plain box alone is solid; the pages, covers and spine that are seen are
            // scenery.
            book.Block("Book", default, new Vector3(width, height, depth), Stuff.Canvas).Unseen();
            var cloth = Stuff.Canvas.Dyed(dye);
            book.Block("Pages", new(0.03f, board, 0), new Vector3(width - 0.1f, height - 2 * board, depth - 0.1f),
                Stuff.Paper.Dyed(Cream).Printed(Print.Stripes(Kraft, 0.04f, slant: 90, share: 0.25f))).Scenery();
            foreach (var cover in (float[])[0, height - board]) book.Block("Cover", new(0, cover, 0), new Vector3(width, board, depth), cloth).Scenery();
            book.Block("Spine", new(0.03f - width / 2, 0, 0), new Vector3(0.06f, height, depth), cloth).Scenery();
        }
    }
}
