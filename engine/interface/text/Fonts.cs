namespace Toybox;

/// <summary>A character that no font of its text has.</summary>
/// <param name="Character">The code point.</param>
/// <param name="Index">The character's index in the text.</param>
public readonly record struct MissingCharacter(int Character, int Index, string Text, Font Font, Label? Label);

/// <summary>
/// Decides which fonts draw a text. That depends on the language, because Chinese and Japanese draw shared characters differently.
/// </summary>
public static class Fonts
{
    static readonly Dictionary<string, Font[]> Orders = [];
    static readonly Dictionary<long, FontGlyph> Found = [];
    static readonly List<Font> Chain = [];
    static Font[] common = [];
    static string locale = "";

    /// <summary>Raised for a character that no font has. A listener can add a fallback and call <see cref="Rebuild"/>.</summary>
    public static event Action<MissingCharacter>? Missing;

    /// <summary>The first font of every order, which gives all lines their height.</summary>
    public static Font? Default => common.Length > 0 ? common[0] : null;

    /// <summary>Sets the fonts for all languages without an order of their own; they are also the last fallbacks of every order.</summary>
    public static void SetCommon(params Font[] fonts)
    {
        common = fonts;
        Rebuild();
    }

    /// <summary>Sets the fonts of a language, which come after the default one.</summary>
    public static void SetOrder(string code, params Font[] fonts)
    {
        Orders[code] = fonts;
        Rebuild();
    }

    /// <summary>Lays out and redraws every text.</summary>
    public static void Rebuild()
    {
        Found.Clear();
        Chain.Clear();
        foreach (var label in Label.All) label.Changed();
    }

    /// <summary>Sets the language by whose order fonts are chosen.</summary>
    internal static void SetLanguage(string code)
    {
        if (locale == code) return;
        locale = code;
        // The language's font is read at once, or a page would show its characters one after the other.
        if (Application.CanDraw && Orders.TryGetValue(code, out var order) && order.Length > 0) order[0].Load(wait: true);
        Rebuild();
    }

    /// <summary>
    /// Finds a character in the text's own font, the language's fonts, the font's fallbacks and the common fonts, in this order.
    /// </summary>
    internal static FontGlyph Find(int character, Font first, string text, int index, Label? label)
    {
        var key = (long)first.Id << 32 | (uint)character;
        if (Found.TryGetValue(key, out var known)) return known;
        if (Find(character, first, out var waiting) is { Font: not null } found) return Found[key] = found;
        var replacement = new FontGlyph(first, 0);
        // A font that is still being read may have it; then the text is laid out again.
        if (waiting) return replacement with { Glyph = -1 };

        Found[key] = replacement;
        SafeCall.Raise(Missing, new MissingCharacter(character, index, text, first, label));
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
            // While a font of higher rank is still being read, no later one is used: it might draw a wrong shape.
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

/// <summary>A glyph of a font: 0 for a missing character, -1 when a font is still being read.</summary>
readonly record struct FontGlyph(Font Font, int Glyph);
