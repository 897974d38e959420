using static KZ.Content.Paints;

namespace KZ.Content;

/// <summary>Where the players' bruisers stand: eight cotton reels in two rows, on a stack of picture books.</summary>
static class Grandstand
{
    const float Apart = 1.52f, ReelHeight = 0.5f, ReelRadius = 0.56f, FrontBooks = 0.36f, BackBooks = 1.96f, RowDepth = 1.3f;

    public static Vector3 Centre => new(19, 0, -1);

    /// <summary>The reels' tops and what bears them: the front row from the left, then the back row.</summary>
    public static Transform[] BuildPlaces()
    {
        var stand = new GameObject("Grandstand").Transform;
        var places = new Transform[8];
        for (var i = 0; i < places.Length; i++)
        {
            var reel = new GameObject("Reel", stand);
            reel.Transform.Position = Top(i) - new Vector3(0, ReelHeight / 2, 0);
            reel.Add<BoxCollider>(static box => box.Size = new Vector3(ReelRadius * 2, ReelHeight, ReelRadius * 2));
            places[i] = new GameObject($"Point {i}", stand).Transform;
            places[i].SetPose(Top(i), Maths.FromEuler(0, 180, 0));
        }
        return places;
    }

    public static void Add(ToySet set)
    {
        for (var i = 0; i < 8; i++) Reel(set, Top(i), Bright(i + i / 4));
        Book(set, Centre + new Vector3(0, 0, 0.9f), new(7.5f, FrontBooks, 3.9f), Teal, 0);
        const int Stacked = 4;
        const float Thick = (BackBooks - FrontBooks) / Stacked;
        for (var i = 0; i < Stacked; i++)
        {
            var foot = Centre + new Vector3(0.3f + (i % 2 - 0.5f) * 0.22f, FrontBooks + i * Thick, RowDepth + 0.4f);
            Book(set, foot, new(6.8f - i * 0.15f, Thick, 2.1f), Colour.Lerp(Bright(i * 5 + 4), Cream, 0.25f), i % 2 * 3 - 1.5f);
        }
    }

    static Vector3 Top(int place)
    {
        var row = place / 4;
        return Centre + new Vector3((place % 4 - 1.75f + row * 0.5f) * Apart, (row == 0 ? FrontBooks : BackBooks) + ReelHeight,
            row * RowDepth);
    }

    static void Reel(ToySet set, Vector3 top, Colour thread)
    {
        const float Rim = 0.09f;
        const int Turns = 6;
        set.Add(MeshKit.Cylinder(ReelRadius, Rim, 0.035f, 28), top - new Vector3(0, Rim / 2, 0), Beech);
        set.Add(MeshKit.Cylinder(ReelRadius, Rim, 0.035f, 28), top - new Vector3(0, ReelHeight - Rim / 2, 0), Beech);
        set.Add(MeshKit.Cylinder(ReelRadius * 0.68f, 0.008f, 0, 24), top, Cream);
        var pitch = (ReelHeight - Rim * 2) / Turns;
        var wound = new Vector2[Turns * 2 + 1];
        for (var i = 0; i < wound.Length; i++) wound[i] = new(ReelRadius * 0.8f + i % 2 * 0.014f, i * pitch / 2);
        set.Add(MeshKit.Lathe(wound), top - new Vector3(0, ReelHeight - Rim, 0), thread);
    }

    /// <summary>A book that lies flat, with its spine to the front.</summary>
    public static void Book(ToySet set, Vector3 foot, Vector3 size, Colour cover, float turn)
    {
        const float Board = 0.06f;
        var book = new ToySet()
            .Box(new(0, Board / 2, 0), size with { Y = Board }, cover, 0.025f)
            .Box(new(0, size.Y - Board / 2, 0), size with { Y = Board }, cover, 0.025f)
            .Box(new(0, size.Y / 2, 0), size - new Vector3(0.2f, Board, 0.2f), Cream.Shade(1.06f), 0)
            .Box(new(0, size.Y / 2, 0.08f - size.Z / 2), size with { Z = 0.2f }, cover, 0.09f);
        foreach (var along in (ReadOnlySpan<float>)[-0.43f, -0.4f, 0.4f, 0.43f])
            book.Box(new(size.X * along, size.Y / 2, 0.07f - size.Z / 2), new(0.07f, size.Y * 0.96f, 0.2f), Cream, 0.03f);
        set.Add(book.Join("Book"), foot, angles: new(0, turn, 0));
    }
}
