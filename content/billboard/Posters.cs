using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The pictures on the cereal box. A poster is 10 by 3 metres, and is drawn in metres from its middle.</summary>
static class Posters
{
    static readonly (Colour Paper, Action<Drawing> Draw)[] All = [(Teal, Lion), (Sky.Toned(0.85f), Hippo), (Mint, Penguin)];

    public static int Count => All.Length;

    /// <summary>The maker's label: a ring on a star.</summary>
    public static Print Label => Print.Picture("Cereal label", static label =>
        label.Fill(Outline.Star(12, 0.62f, 0.5f), Brick).Disc(default, 0.42f, White).Arc(default, 0.22f, 0, 360, 0.16f, Ochre));

    /// <summary>The traces of paste that show where a panel has gone.</summary>
    public static Print Paste => Print.Stripes(Cream, 0.2f, slant: 30, share: 0.3f);

    public static Print Rings => Print.Picture("Cereal rings", static back =>
    {
        for (var i = 0; i < 4; i++) Ring(back, new(i % 2 - 0.5f, i / 2 - 0.6f + i % 2 * 0.2f), 0.2f, i);
    }).Repeated(3.2f);

    public static Colour Flavour(int number) => (number % 4) switch { 0 => Ochre, 1 => Pink, 2 => Cocoa, _ => Sage };

    /// <summary>The paper with the part of a poster round a point.</summary>
    public static Stuff Panel(int poster, Vector2 middle) => Stuff.Paper.Dyed(All[poster].Paper)
        .Printed(Print.Picture($"Poster {poster} {middle}", sheet => All[poster].Draw(sheet.CentredOn(middle)), size: 2).On(Faces.Front));

    /// <summary>Draws a lion that beams like the morning sun.</summary>
    static void Lion(Drawing poster)
    {
        var head = new Vector2(-2.7f, 0.05f);
        Rays(poster, head, Teal.Toned(1.25f));
        poster.Fill(Outline.Rounded(Outline.Star(11, 1.55f, 1.1f), 0.12f, 2), Brick, head);
        Ears(poster, head, Honey);
        poster.Disc(head, 0.95f, Honey).Oval(head + new Vector2(0, -0.33f), new(0.55f, 0.42f), Cream);
        poster.Oval(head + new Vector2(0, -0.12f), new(0.17f, 0.11f), Walnut)
            .Arc(head + new Vector2(0, -0.25f), 0.3f, 205, 335, 0.07f, Walnut);
        Eyes(poster, head + new Vector2(0, 0.25f));
        Bowl(poster, new(2.2f, -0.35f), Coral);
    }

    /// <summary>Draws a hippo, into whose mouth the cereal rings fly.</summary>
    static void Hippo(Drawing poster)
    {
        var head = new Vector2(2.8f, 0.35f);
        Rays(poster, head, Sky);
        Ears(poster, head, Lilac);
        poster.Disc(head, 0.9f, Lilac).Oval(head + new Vector2(0, -0.85f), new(1.35f, 0.95f), Lilac.Toned(1.15f))
            .Oval(head + new Vector2(0, -1.05f), new(0.95f, 0.5f), Plum).Oval(head + new Vector2(0, -1.32f), new(0.55f, 0.22f), Rose);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            poster.Box(head + new Vector2(side * 0.5f, -0.77f), new(0.26f, 0.34f), White, 0.08f)
                .Disc(head + new Vector2(side * 0.4f, -0.25f), 0.09f, Plum);
        Eyes(poster, head + new Vector2(0, 0.35f));
        for (var i = 0; i < 4; i++) Ring(poster, new(-0.9f + i * 0.72f, 1.05f - i * i * 0.13f), 0.19f, i);
        Bowl(poster, new(-2.7f, -0.35f), Coral);
    }

    /// <summary>Draws a penguin that bathes in the bowl.</summary>
    static void Penguin(Drawing poster)
    {
        var head = new Vector2(0, 0.5f);
        Rays(poster, head, Cream);
        poster.Disc(head, 0.95f, Navy).Line([new(-1.5f, 0.7f), new(0, -0.6f), new(1.5f, 0.7f)], 0.4f, Navy);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            poster.Oval(head + new Vector2(side * 0.33f, 0), new(0.43f, 0.55f), White);
            for (var i = 0; i < 3; i++) Ring(poster, new(side * (2.5f + i * 0.85f), 0.75f - i % 2 * 1.3f), 0.32f, i + (side < 0 ? 0 : 1));
        }
        poster.Fill([new(-0.25f, 0), new(0, -0.28f), new(0.25f, 0), new(0, 0.1f)], Ochre, head + new Vector2(0, -0.1f));
        Eyes(poster, head + new Vector2(0, 0.18f));
        Bowl(poster, new(0, -0.6f), Rose, heap: 1);
    }

    static void Rays(Drawing poster, Vector2 from, Colour ink) => poster.Fill(Outline.Star(9, 11, 1.4f), ink, from);

    static void Ears(Drawing poster, Vector2 head, Colour fur) =>
        poster.Disc(head + new Vector2(-0.7f, 0.72f), 0.28f, fur).Disc(head + new Vector2(0.7f, 0.72f), 0.28f, fur);

    static void Eyes(Drawing poster, Vector2 between)
    {
        foreach (var side in (ReadOnlySpan<float>)[-0.36f, 0.36f])
            poster.Oval(between + new Vector2(side, 0), new(0.12f, 0.16f), Ink)
                .Disc(between + new Vector2(side + 0.04f, 0.06f), 0.045f, White);
    }

    /// <param name="heap">The number of layers of cereal rings.</param>
    static void Bowl(Drawing poster, Vector2 rim, Colour china, int heap = 3)
    {
        poster.Oval(rim, new(1.7f, 0.3f), White);
        for (var layer = heap - 1; layer >= 0; layer--)
            for (var i = 0; i < 5 - layer; i++)
                Ring(poster, rim + new Vector2((i - 2 + layer / 2f) * 0.6f, 0.15f + layer * 0.45f), 0.21f, i + layer * 2);
        Vector2[] side = [.. Outline.Circle(1, 32).Where(static point => point.Y < 0.01f)
            .Select(static point => point * new Vector2(1.75f, 1))
            .OrderBy(static point => point.X)];
        poster.Fill(side, china, rim).Line([rim + new Vector2(-1.45f, -0.3f), rim + new Vector2(1.45f, -0.3f)], 0.12f, Cream);
    }

    static void Ring(Drawing sheet, Vector2 at, float radius, int number) => sheet
        .Arc(at, radius, 0, 360, radius * 1.15f, Flavour(number).Toned(0.7f)).Arc(at, radius, 0, 360, radius * 0.8f, Flavour(number));
}
