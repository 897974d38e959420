/*
 * Builds the books, then for each of eight places a reel and a point on top of it, and returns the
 * points. Top gives the positions, and its heights rest on the same constants from which Books
 * sizes its stack, so the reels stand on the covers. The reel's own block is unseen; Wind gives it
 * rims, a label and thread.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The stand for the players' bruisers: eight cotton reels in two rows, on a stack of picture books.</summary>
static class Grandstand
{
    const float Apart = 1.52f, ReelHeight = 0.5f, ReelRadius = 0.56f, FrontBooks = 0.36f, BackBooks = 1.96f, RowDepth = 1.3f;

    public static Vector3 Centre => new(19, 0, -1);

    /// <summary>Builds the stand. Returns the tops of the reels: the front row from the left, then the back row.</summary>
    public static Transform[] Build(Site set)
    {
        var stand = set.Group("Grandstand").Merged();
        stand.VisualOnly(() => Books(stand));
        return [.. Enumerable.Range(0, 8).Select(i =>
        {
            var reel = stand.Block("Reel", Top(i) - Vector3.UnitY * ReelHeight, new Vector3(ReelRadius * 2, ReelHeight, ReelRadius * 2),
                Stuff.Wood);
            // The back row skips a number: place 3 takes colour 3 and place 4 takes 5.
            reel.Target(false).Unseen().VisualOnly(() => Wind(reel, InTurn(i + i / 4)));
            return stand.Group($"Point {i}", Top(i), angles: new(0, 180, 0)).Transform;
        })];
    }

    /// <summary>Adds a book that lies flat, with its spine to the front.</summary>
    public static void Book(Site set, Vector3 foot, Vector3 size, Colour cover, float turn)
    {
        const float Board = 0.06f;
        var book = set.Group("Book", foot, new(0, turn, 0)).Merged();
        var half = size / 2;
        var cloth = Stuff.Canvas.Scaled(0.4f).Dyed(cover);
        book.Block("Cover", half.X, (0, Board), half.Z, cloth);
        book.Block("Cover", half.X, (size.Y - Board, size.Y), half.Z, cloth);
        book.Block("Pages", half.X - 0.1f, (Board, size.Y - Board), half.Z - 0.1f,
            Stuff.Paper.Printed(Print.Stripes(Cream, 0.025f, slant: 90)));
        // Juts out a little past the covers, since faces in the same plane would flicker.
        book.Block("Spine", half.X + 0.005f, (-0.002f, size.Y + 0.002f), (-half.Z - 0.02f, 0.18f - half.Z), cloth with { Bevel = 0.2f });
        foreach (var along in (float[])[-0.43f, -0.4f, 0.4f, 0.43f])
            book.Block("Band", new(size.X * along, 0.01f, 0.07f - half.Z), new Vector3(0.07f, size.Y - 0.02f, 0.2f), cloth.Dyed(Cream));
    }

    static void Books(Site set)
    {
        const int Stacked = 4;
        // (1.96 - 0.36) / 4 = 0.4, so the fourth book ends at BackBooks, where the back row
        // stands.
        const float Thick = (BackBooks - FrontBooks) / Stacked;
        Book(set, Centre + new Vector3(0, 0, 0.9f), new(7.5f, FrontBooks, 3.9f), Teal, 0);
        for (var i = 0; i < Stacked; i++)
        {
            var foot = Centre + new Vector3(0.3f + (i % 2 - 0.5f) * 0.22f, FrontBooks + i * Thick, RowDepth + 0.4f);
            Book(set, foot, new(6.8f - i * 0.15f, Thick, 2.1f), Colour.Lerp(InTurn(i * 5 + 4), Cream, 0.25f), i % 2 * 3 - 1.5f);
        }
    }

    static Vector3 Top(int place)
    {
        // Place 5 is the second of the back row: x is (1 - 1.75 + 0.5) * 1.52 = -0.38 and y is
        // 1.96 + 0.5 = 2.46, both from Centre. The half step sets the back reels between the front
        // ones.
        var row = place / 4;
        return Centre + new Vector3((place % 4 - 1.75f + row * 0.5f) * Apart, (row == 0 ? FrontBooks : BackBooks) + ReelHeight,
            row * RowDepth);
    }

    /// <summary>
    /// Measures from the middle of the reel, so its ends lie half of ReelHeight up and down.
    /// </summary>
    static void Wind(Piece reel, Colour thread)
    {
        const float Rim = 0.09f;
        reel.Mirror(end => reel.Cylinder("Rim", new(0, end * (ReelHeight - Rim) / 2 - Rim / 2, 0), ReelRadius, Rim, Garden.Wood(Beech)));
        reel.Cylinder("Label", new(0, ReelHeight / 2, 0), ReelRadius * 0.68f, 0.004f, Stuff.Paper.Dyed(Cream));
        // The rings lie 0.065 apart and are 0.08 thick, so they overlap and leave no gaps.
        reel.Row(5, new(0, -0.13f, 0), new(0, 0.13f, 0), (at, _) => reel.Shape("Thread", at, static () =>
            MeshKit.Tube([.. Spots.Ring(24, default, ReelRadius * 0.76f).Points], 0.04f, 6, closed: true), Stuff.Yarn.Scaled(0.6f)
                .Dyed(thread)));
    }
}
