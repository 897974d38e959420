using System.Runtime.CompilerServices;
using static StbTrueTypeSharp.StbTrueType;

namespace Toybox;

/// <summary>A typeface from a TrueType file, which is read when first needed; a large file is read in the background.</summary>
public sealed unsafe class Font : Asset
{
    const int QuickToRead = 1 << 20;

    readonly string path;
    readonly Dictionary<int, int> glyphs = [];
    readonly Dictionary<long, float> kerning = [];
    stbtt_fontinfo? info;
    float perUnit;
    bool broken;

    /// <summary>Makes a font from a file in the content folder, such as "fonts/Round.ttf".</summary>
    public Font(string name, string file)
    {
        Name = name;
        path = Path.Combine(Application.ContentFolder, file);
    }

    /// <summary>
    /// Fonts for characters that neither this one nor the language's fonts have. Call <see cref="Fonts.Rebuild"/> after a change.
    /// </summary>
    public List<Font> Fallbacks { get; } = [];

    /// <summary>The height of a line above the base line, relative to the type size.</summary>
    public float Ascent { get; private set; } = 0.97f;

    /// <summary>The depth of a line below the base line, relative to the type size.</summary>
    public float Descent { get; private set; } = 0.24f;

    /// <summary>Whether the file is being read.</summary>
    internal bool Loading { get; private set; }

    /// <summary>Whether the font can draw every character of a text. Line breaks and invisible characters always count as drawn.</summary>
    public bool HasAll(string text)
    {
        if (!Load(wait: true)) return false;
        foreach (var rune in text.EnumerateRunes())
            if (!Blanks.Is(rune.Value) && Glyph(rune.Value) == 0) return false;
        return true;
    }

    /// <summary>Draws one line in this font alone. The type size is given in pixels.</summary>
    public TextMask Rasterise(string text, float pixels)
    {
        var drawn = new List<(byte[] Bitmap, int Width, int Height, int Left, int Top)>();
        var pen = 0f;
        foreach (var rune in Load(wait: true) ? text.EnumerateRunes() : default)
        {
            var glyph = Glyph(rune.Value);
            if (Draw(glyph, pixels, out var width, out var height, out var left, out var top) is { } bitmap)
                drawn.Add((bitmap, width, height, (int)MathF.Round(pen) + left, -top));
            pen += Advance(glyph) * pixels;
        }
        if (drawn.Count == 0) return new TextMask(0, 0);
        var (x, y) = (drawn.Min(static one => one.Left), drawn.Min(static one => one.Top));
        var mask = new TextMask(drawn.Max(static one => one.Left + one.Width) - x, drawn.Max(static one => one.Top + one.Height) - y);
        foreach (var one in drawn) mask.Add(one.Bitmap, one.Width, one.Left - x, one.Top - y);
        return mask;
    }

    /// <summary>Reads the file. Without waiting, a large one is read in the background; the texts that need it are then redrawn.</summary>
    internal bool Load(bool wait = false)
    {
        if (info is not null) return true;
        if (broken) return false;
        if (!File.Exists(path))
        {
            broken = true;
            Log.Error($"The font file \"{Path.GetFileName(path)}\" is missing.", this);
            return false;
        }
        if (wait || Application.Headless || Window.IsOffscreen || new FileInfo(path).Length < QuickToRead)
        {
            Take(Read());
            return info is not null;
        }
        if (Loading) return false;
        Loading = true;
        Task.Run(() =>
        {
            var read = Read();
            Engine.Post(() =>
            {
                Loading = false;
                if (info is null) Take(read);
                Fonts.Rebuild();
            });
        });
        return false;
    }

    /// <summary>The index of a character's glyph, 0 for none.</summary>
    internal int Glyph(int character)
    {
        ref var glyph = ref System.Runtime.InteropServices.CollectionsMarshal.GetValueRefOrAddDefault(glyphs, character, out var known);
        if (!known) glyph = stbtt_FindGlyphIndex(info, character);
        return glyph;
    }

    /// <summary>The advance width of a glyph, relative to the type size.</summary>
    internal float Advance(int glyph)
    {
        int advance, bearing;
        stbtt_GetGlyphHMetrics(info, glyph, &advance, &bearing);
        return advance * perUnit;
    }

    /// <summary>The kerning between two glyphs, relative to the type size.</summary>
    internal float Kern(int left, int right)
    {
        ref var kern = ref System.Runtime.InteropServices.CollectionsMarshal.GetValueRefOrAddDefault(kerning, (long)left << 32 | (uint)right, out var known);
        if (!known) kern = stbtt_GetGlyphKernAdvance(info, left, right) * perUnit;
        return kern;
    }

    /// <summary>Draws a glyph at a type size in pixels, one byte a pixel, the upper row first.</summary>
    [SkipLocalsInit]
    internal byte[]? Draw(int glyph, float pixels, out int width, out int height, out int left, out int top)
    {
        var scale = pixels * perUnit;
        int x0, y0, x1, y1;
        stbtt_GetGlyphBitmapBox(info, glyph, scale, scale, &x0, &y0, &x1, &y1);
        width = x1 - x0;
        height = y1 - y0;
        left = x0;
        top = -y0;
        if (width <= 0 || height <= 0) return null;
        var bitmap = new byte[width * height];
        fixed (byte* first = bitmap) stbtt_MakeGlyphBitmap(info, first, width, height, width, scale, scale, glyph);
        return bitmap;
    }

    stbtt_fontinfo? Read()
    {
        try
        {
            return CreateFont(File.ReadAllBytes(path), 0);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The font \"{Name}\" could not be read: {error.Message}");
            return null;
        }
    }

    void Take(stbtt_fontinfo? read)
    {
        if (read is null)
        {
            broken = true;
            return;
        }
        info = read;
        // Scaled by the em size: scaling by pixel height would give every font another size.
        perUnit = stbtt_ScaleForMappingEmToPixels(read, 1);
        int ascent, descent, gap;
        stbtt_GetFontVMetrics(read, &ascent, &descent, &gap);
        Ascent = ascent * perUnit;
        Descent = -descent * perUnit;
    }

    protected override void OnDestroyed()
    {
        info?.Dispose();
        info = null;
        broken = true;
    }
}
