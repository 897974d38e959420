namespace Toybox;

/// <summary>A character that no font of its text has.</summary>
/// <param name="Character">The code point.</param>
/// <param name="Index">Where it stands in the text.</param>
public readonly record struct MissingCharacter(int Character, int Index, string Text, Font Font, Label? Label);

/// <summary>Which fonts draw a text, in which order: it depends on the language, for Chinese and Japanese share characters with other shapes.</summary>
public static class Fonts
{
    static readonly Dictionary<string, Font[]> Orders = [];
    static readonly Dictionary<long, FontGlyph> Found = [];
    static readonly List<Font> Chain = [];
    static Font[] common = [];
    static string locale = "";

    /// <summary>A character was met that no font has. A listener may add a fallback and call <see cref="Rebuild"/>.</summary>
    public static event Action<MissingCharacter>? Missing;

    /// <summary>The first font of every order: it gives all lines their height.</summary>
    public static Font? Default => common.Length > 0 ? common[0] : null;

    /// <summary>Sets the fonts for all languages that have no order of their own, and those that help out behind each such order.</summary>
    public static void SetCommon(params Font[] fonts)
    {
        common = fonts;
        Rebuild();
    }

    /// <summary>Sets the fonts that a language asks first, behind the default one.</summary>
    public static void SetOrder(string code, params Font[] fonts)
    {
        Orders[code] = fonts;
        Rebuild();
    }

    /// <summary>Lays out and draws every text anew.</summary>
    public static void Rebuild()
    {
        Found.Clear();
        Chain.Clear();
        foreach (var label in Label.All) label.Changed();
    }

    /// <summary>The language whose shapes are drawn.</summary>
    internal static void Speak(string code)
    {
        if (locale == code) return;
        locale = code;
        // A page in another language comes complete, not with its characters one after the other.
        if (Application.CanDraw && Orders.TryGetValue(code, out var order) && order.Length > 0) order[0].Load(wait: true);
        Rebuild();
    }

    /// <summary>The font and glyph for a character: the text's own font, the language's order, the font's fallbacks, the common ones.</summary>
    internal static FontGlyph Find(int character, Font first, string text, int index, Label? label)
    {
        var key = (long)first.Id << 32 | (uint)character;
        if (Found.TryGetValue(key, out var known)) return known;
        if (Find(character, first, out var waiting) is { Font: not null } found) return Found[key] = found;
        var replacement = new FontGlyph(first, 0);
        // A font that is still being read may have it; then the text is laid out again.
        if (waiting) return replacement with { Glyph = -1 };

        Found[key] = replacement;
        Guard.Raise(Missing, new MissingCharacter(character, index, text, first, label));
        return Found.GetValueOrDefault(key, replacement);
    }

    static FontGlyph Find(int character, Font first, out bool waiting)
    {
        waiting = false;
        if (Try(first, ref waiting, out var glyph)) return glyph;
        if (Chain.Count == 0)
        {
            if (common.Length > 0) Chain.Add(common[0]);
            if (Orders.TryGetValue(locale, out var order)) Chain.AddRange(order);
        }
        foreach (var font in Chain)
            if (Try(font, ref waiting, out glyph)) return glyph;
        foreach (var font in first.Fallbacks)
            if (Try(font, ref waiting, out glyph)) return glyph;
        foreach (var font in common)
            if (Try(font, ref waiting, out glyph)) return glyph;
        return default;

        bool Try(Font font, ref bool waiting, out FontGlyph glyph)
        {
            glyph = default;
            // Behind a font that is not there yet nothing is certain: another one might show a wrong shape.
            if (waiting || font == null) return false;
            if (!font.Load())
            {
                waiting = font.Loading;
                return false;
            }
            if (font.Glyph(character) is not (> 0 and var found)) return false;
            glyph = new FontGlyph(font, found);
            return true;
        }
    }

    internal static void Reset()
    {
        Orders.Clear();
        Found.Clear();
        Chain.Clear();
        common = [];
        locale = "";
        Missing = null;
    }
}

/// <summary>A glyph of a font: glyph 0 stands for one that is missing, -1 for one whose font is still being read.</summary>
readonly record struct FontGlyph(Font Font, int Glyph);
