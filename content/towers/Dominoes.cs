using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>Parapets of dominoes side by side. They stop bruisers who stumble, but not those who are thrown.</summary>
static class Dominoes
{
    const float Wide = 0.55f, High = 1.3f, Thick = 0.2f;

    /// <summary>The length of a domino that lies. It is shorter, since two must fit across a brick.</summary>
    const float Long = 1.1f;

    /// <summary>Glues a row of standing dominoes to a piece. Without a turn it runs along x.</summary>
    public static void Stand(Piece on, Vector3 foot, float turn, int count)
    {
        var row = on.Block("Dominoes", foot, new Vector3(count * Wide, High, Thick), Stuff.Wood).Turned(0, turn, 0).Target(false).Unseen();
        var first = (int)MathF.Abs(row.Transform.Position.X + row.Transform.Position.Z);
        for (var i = 0; i < count; i++) Stone(row, (i + 0.5f - count / 2f) * Wide, High, (first + i) % 3);
    }

    /// <summary>Lays two dominoes on their long edges, along x: a kerb that hides nobody from the camera.</summary>
    public static void Lay(Piece on, Vector3 foot)
    {
        var kerb = on.Block("Dominoes", foot, new Vector3(2 * Long, Wide, Thick), Stuff.Wood).Target(false).Unseen();
        kerb.Mirror(side => Stone(kerb, side * Long / 2, Long, side > 0 ? 1 : 2).Turned(0, 0, 90));
    }

    static Piece Stone(Piece row, float x, float length, int kind) =>
        row.Block("Domino", new(x, -length / 2, 0), new Vector3(Wide - 0.03f, length, Thick), Stuff.Plastic.Dyed(White).Printed(Pips(kind)))
            .Scenery();

    static Print Pips(int kind) => Print.Picture($"Standing domino {kind}", face =>
    {
        face.Line([new(-0.6f, 0), new(0.6f, 0)], 0.04f, Walnut);
        foreach (var (middle, pips) in ((float, int)[])[(0.47f, kind + 1), (-0.47f, (kind + 1) % 3 + 1)])
        {
            for (var pip = 0; pip < pips; pip++)
            {
                var aside = pips == 2 ? pip * 2 - 1 : pip - pips / 2;
                face.Oval(new(aside * 0.4f, middle + aside * 0.21f), new(0.2f, 0.1f), Walnut);
            }
        }
    }).Stretched().On(Faces.Front | Faces.Back);
}
