namespace Toybox;

/// <summary>A cache of drawn glyphs (an atlas): pictures of characters in their screen sizes, packed into shared textures.</summary>
static class GlyphPages
{
    /// <summary>The place of a glyph in its texture, and its position relative to the pen in pixels.</summary>
    public readonly record struct Place(Texture? Page, Rect Uv, float Left, float Top, float Width, float Height);

    const int PageSize = 1024, MostPages = 6;

    static readonly Dictionary<(int Font, int Glyph, float Pixels), Place> Places = [];
    static readonly List<Texture> Pages = [];
    static int x, y, rowHeight;
    static long emptied;

    /// <summary>Grows when the pages have been emptied, after which every text must fetch its glyphs again.</summary>
    public static int Generation { get; private set; }

    /// <summary>
    /// The size in which a glyph is drawn for a size on the screen: exact on the screen, in steps for canvases in the world.
    /// </summary>
    public static float PixelsFor(float wanted, bool exact)
    {
        wanted = wanted > 6 ? Math.Min(wanted, 320) : 6;
        return exact ? MathF.Round(wanted * 4) / 4 : MathF.Round(MathF.Pow(1.15f, MathF.Round(MathF.Log(wanted, 1.15f))) * 4) / 4;
    }

    public static Place Get(Font font, int glyph, float pixels)
    {
        var key = (font.Id, glyph, pixels);
        if (Places.TryGetValue(key, out var place)) return place;
        var bitmap = font.Draw(glyph, pixels, out var width, out var height, out var left, out var top);
        if (bitmap is null) return Places[key] = default;

        // A transparent border keeps neighbouring glyphs apart.
        if (x + width + 2 > PageSize)
        {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        if (Pages.Count == 0 || y + height + 2 > PageSize) NewPage();
        var page = Pages[^1];
        Write(page, bitmap, x + 1, y + 1, width, height);
        place = new Place(page, new Rect((float)x / PageSize, (float)y / PageSize, (width + 2f) / PageSize, (height + 2f) / PageSize),
            left - 1, top + 1, width + 2, height + 2);
        x += width + 2;
        rowHeight = Math.Max(rowHeight, height + 2);
        return Places[key] = place;
    }

    static void NewPage()
    {
        // Glyphs of old sizes pile up over hours, so full pages are emptied. What is on the screen comes back at once; if that
        // alone fills the pages, they grow.
        if (Pages.Count >= MostPages && Clock.Frame > emptied + 60)
        {
            Empty();
            emptied = Clock.Frame;
            Generation++;
            foreach (var label in Label.All) label.Redraw();
        }
        var page = new Texture(PageSize, PageSize) { Name = $"Glyphs {Pages.Count + 1}", Wrap = Wrap.Clamp };
        System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(page.Pixels).Fill(0x00FFFFFF);
        Pages.Add(page);
        x = y = rowHeight = 0;
    }

    static void Write(Texture page, byte[] bitmap, int left, int bottom, int width, int height)
    {
        var rgba = new byte[width * height * 4];
        for (var row = 0; row < height; row++)
            for (var column = 0; column < width; column++)
            {
                var at = ((height - 1 - row) * width + column) * 4;
                rgba[at] = rgba[at + 1] = rgba[at + 2] = 255;
                rgba[at + 3] = bitmap[row * width + column];
            }
        page.SetPixels(left, bottom, width, height, rgba);
    }

    internal static void Reset()
    {
        Empty();
        emptied = 0;
        Generation = 0;
    }

    static void Empty()
    {
        foreach (var page in Pages) page.Destroy();
        Pages.Clear();
        Places.Clear();
        x = y = rowHeight = 0;
    }
}
