/*
 * Turns a string into positioned glyphs in up to three steps that share the lists of characters
 * and lines. Read resolves tags, picks a font and glyph for each character and fixes its advance
 * with kerning. Break then sets each X and cuts the characters into lines, and can run again for
 * another width without a new Read. Shorten works on the lines of the last Break and replaces the
 * tail of the characters, so the full text is only back after another Read and Break.
 */
using System.Runtime.InteropServices;
using System.Text;

namespace Toybox;

/// <summary>
/// Lays out a text: finds a glyph for each character, and breaks it into lines. All lengths are for the style's own size.
/// </summary>
sealed class TextFlow
{
    /// <summary>A character of the laid-out text.</summary>
    public struct Character
    {
        /// <summary>
        /// Index counts UTF-16 units in the source text, tags included. Glyph is negative for
        /// blanks and where no font has the character.
        /// </summary>
        public int Index, Value, Glyph;
        public Font Font;
        /// <summary>
        /// X holds nothing useful until Break has run. Shift moves the drawn digit inside its
        /// widened cell, without changing X.
        /// </summary>
        public float Size, X, Advance, Shift;
        public Colour Colour;
        public bool Bold, Underlined;
    }

    /// <summary>A line: its characters, its width without trailing blanks, and the distance of its base line from the top.</summary>
    public readonly record struct Line(int First, int End, float Width, float Base, float Height);

    /// <summary>Bold text is drawn twice, shifted by this, relative to the type size.</summary>
    public const float BoldShift = 0.035f;

    readonly List<Character> characters = [];
    readonly List<Line> lines = [];
    /// <summary>
    /// Each entry keeps the size and colour from before its tag, so that closing the tag can bring
    /// them back.
    /// </summary>
    readonly Stack<(Markup.TagKind Kind, float Size, Colour Colour)> open = new();
    /// <summary>
    /// The size is in units; the other two are relative to the type size and get multiplied by it
    /// for each line.
    /// </summary>
    float size, lineHeight, ascent;

    /// <summary>
    /// The span looks into the list's own storage, so take it anew after characters have been added
    /// or removed.
    /// </summary>
    public Span<Character> Characters => CollectionsMarshal.AsSpan(characters);
    public Span<Line> Lines => CollectionsMarshal.AsSpan(lines);

    /// <summary>The widest line.</summary>
    public float Width { get; private set; }

    /// <summary>The height from the top of the first line to the bottom of the last.</summary>
    public float Height { get; private set; }

    /// <summary>Reads a text and measures its characters.</summary>
    public void Read(string text, bool markup, in TextStyle style, Font font, Label? label)
    {
        characters.Clear();
        open.Clear();
        font.Load(wait: true);
        size = style.Size;
        // All lines get the height of the default font, or the lines of a text with several scripts would differ.
        var first = Fonts.Default is { } common && common != null ? common : font;
        first.Load(wait: true);
        ascent = first.Ascent;
        lineHeight = (first.Ascent + first.Descent) * style.LineSpacing;

        // This one value carries the current style through the loop, and each character added is a
        // copy of it.
        var now = new Character { Size = size, Colour = Colour.White, Bold = style.Bold };
        var bold = 0;
        var underlined = 0;
        var digit = style.EqualDigits ? DigitWidth(font) : 0;
        for (var at = 0; at < text.Length;)
        {
            if (markup && text[at] == '<' && Markup.Read(text.AsSpan(at), out var tag) is > 0 and var length)
            {
                Apply(tag, ref now, ref bold, ref underlined);
                now.Bold = style.Bold || bold > 0;
                now.Underlined = underlined > 0;
                at += length;
                continue;
            }
            // A lone surrogate decodes to U+FFFD with one unit taken, so the loop moves on even in
            // broken text.
            Rune.DecodeFromUtf16(text.AsSpan(at), out var rune, out var taken);
            now.Index = at;
            now.Value = rune.Value;
            at += taken;
            if (now.Value == '\r')
            {
                // Of "\r\n" only the "\n" is kept, and a lone "\r" becomes one, so each of them
                // ends a single line.
                if (at < text.Length && text[at] == '\n') continue;
                now.Value = '\n';
            }
            Measure(ref now, font, text, digit, label);
            characters.Add(now);
        }
        // Kerning needs both neighbours, so it follows in a second pass and goes into the advance
        // of the left one.
        for (var i = 1; i < characters.Count; i++)
        {
            ref var character = ref Characters[i - 1];
            var next = characters[i];
            if (character.Glyph <= 0 || next.Glyph <= 0 || !ReferenceEquals(character.Font, next.Font) || character.Size != next.Size) continue;
            // Kerning beside a digit would undo the equal widths.
            if (digit > 0 && (IsDigit(character.Value) || IsDigit(next.Value))) continue;
            character.Advance += character.Font.Kern(character.Glyph, next.Glyph) * character.Size;
        }
    }

    /// <summary>Breaks the text into lines of a width.</summary>
    public void Break(float width, bool wrap)
    {
        lines.Clear();
        Width = Height = 0;
        var all = Characters;
        var first = 0;
        while (true)
        {
            var end = first;
            // The latest index at which a new line may begin, or -1 while there is none.
            var chance = -1;
            float x = 0;
            var closed = false;
            for (; end < all.Length; end++)
            {
                ref var character = ref all[end];
                if (character.Value == '\n')
                {
                    closed = true;
                    break;
                }
                // The first character is placed even if it is too wide; otherwise a narrow box
                // would give empty lines forever.
                if (wrap && end > first)
                {
                    if (MayBreak(all[end - 1].Value, character.Value)) chance = end;
                    // A small tolerance, because a box that was fitted to its text must hold it.
                    if (x + character.Advance > width + 0.01f && Blanks.Width(character.Value) <= 0)
                    {
                        // With advances of 10 and a width of 45, "ab cd" overflows at the d and
                        // goes back to the c, whose X the next line sets again. Without a chance
                        // the word is split at the overflowing character.
                        if (chance > first) end = chance;
                        break;
                    }
                }
                character.X = x;
                x += character.Advance;
            }
            AddLine(first, end);
            // An empty text still gets one line, and a text that ends in a line break gets an
            // empty last one.
            if (end >= all.Length && !closed) return;
            first = closed ? end + 1 : end;
        }
    }

    /// <summary>
    /// Shortens the text to what fits, with an ellipsis. True when it was too long; then it must be read again for another size.
    /// </summary>
    public bool Shorten(float width, float height, Font font)
    {
        // The first line is kept even if it is higher than the box.
        var kept = 1;
        while (kept < lines.Count && lines[kept].Base - ascent * size + lines[kept].Height <= height + 0.01f) kept++;
        var last = lines[kept - 1];
        if (kept == lines.Count && last.Width <= width + 0.01f) return false;

        var dots = new Character { Value = '…', Size = size, Colour = Colour.White, Index = int.MaxValue };
        Measure(ref dots, font, "…", 0, null);
        // Drops characters until the dots fit, and blanks before them too. With a width of 100 and
        // dots of 15, a character ending at 92 goes and one ending at 84 stays, so the dots begin
        // at 84.
        var end = last.End;
        while (end > last.First && (characters[end - 1].X + characters[end - 1].Advance + dots.Advance > width + 0.01f || Blanks.Is(characters[end - 1].Value))) end--;
        if (end > last.First) dots = dots with { X = characters[end - 1].X + characters[end - 1].Advance, Colour = characters[end - 1].Colour };
        characters.RemoveRange(end, characters.Count - end);
        characters.Add(dots);
        // The last kept line goes as well, because AddLine adds it again with its new end. Height
        // must first be the sum of the lines above, from which AddLine takes the top.
        lines.RemoveRange(kept - 1, lines.Count - kept + 1);
        Width = Height = 0;
        foreach (var line in lines)
        {
            Width = Math.Max(Width, line.Width);
            Height += line.Height;
        }
        AddLine(last.First, characters.Count);
        return true;
    }

    void AddLine(int first, int end)
    {
        // An empty line has no characters to measure and takes the style's size.
        var largest = first == end ? size : 0;
        var seen = end;
        var all = Characters;
        while (seen > first && Blanks.Is(all[seen - 1].Value)) seen--;
        for (var i = first; i < end; i++) largest = Math.Max(largest, all[i].Size);
        var width = seen == first ? 0 : all[seen - 1].X + all[seen - 1].Advance;
        var height = largest * lineHeight;
        // With an ascent of 0.8, a line height of 1.5 and size 40, the base lines lie at 32 and
        // 92: extra spacing goes below the letters.
        lines.Add(new Line(first, end, width, Height + largest * ascent, height));
        Width = Math.Max(Width, width);
        Height += height;
    }

    void Apply(Markup.Tag tag, ref Character now, ref int bold, ref int underlined)
    {
        switch (tag.Kind)
        {
            // Counting lets equal tags nest, and the floor of 0 keeps a stray closing tag from
            // cancelling a later opening one.
            case Markup.TagKind.Bold: bold = Math.Max(0, bold + (tag.Closing ? -1 : 1)); return;
            case Markup.TagKind.Underline: underlined = Math.Max(0, underlined + (tag.Closing ? -1 : 1)); return;
        }
        // A closing tag works only if its kind is that of the innermost open size or colour tag;
        // otherwise it changes nothing, though it is still not shown.
        if (!tag.Closing)
        {
            open.Push((tag.Kind, now.Size, now.Colour));
            // A share refers to the style's size, not the surrounding one: 50% of 36 is 18, also
            // inside another size tag.
            if (tag.Kind == Markup.TagKind.Size) now.Size = tag.Share ? tag.Size * size : tag.Size;
            else now.Colour = tag.Colour;
        }
        else if (open.TryPeek(out var before) && before.Kind == tag.Kind)
        {
            open.Pop();
            if (tag.Kind == Markup.TagKind.Size) now.Size = before.Size;
            else now.Colour = before.Colour;
        }
    }

    static void Measure(ref Character character, Font font, string text, float digit, Label? label)
    {
        character.Shift = 0;
        var blank = Blanks.Width(character.Value);
        if (blank >= 0)
        {
            character.Glyph = -1;
            character.Font = font;
            character.Advance = blank * character.Size;
            return;
        }
        var found = Fonts.Find(character.Value, font, text, character.Index, label);
        character.Font = found.Font;
        character.Glyph = found.Glyph;
        character.Advance = (found.Glyph < 0 ? 0.6f : found.Font.Advance(found.Glyph)) * character.Size;
        if (character.Bold) character.Advance += BoldShift * character.Size;
        // The shift needs the natural advance, so it comes first. With a digit width of 0.6 at
        // size 40 the cell is 24, and a digit of 16 moves right by 4.
        if (digit > 0 && IsDigit(character.Value))
        {
            character.Shift = (digit * character.Size - character.Advance) / 2;
            character.Advance = digit * character.Size;
        }
    }

    static float DigitWidth(Font font)
    {
        float widest = 0;
        for (var digit = '0'; digit <= '9'; digit++) widest = Math.Max(widest, font.Advance(font.Glyph(digit)));
        return widest;
    }

    static bool IsDigit(int character) => character is >= '0' and <= '9';

    /// <summary>
    /// Whether a line can be broken between two characters. Chinese and Japanese allow that nearly anywhere, but not before closing
    /// or after opening marks.
    /// </summary>
    static bool MayBreak(int before, int after)
    {
        // Blanks stay at the end of the line before, where they do not count towards its width.
        if (Blanks.Width(after) > 0) return false;
        // U+2007, the figure space, is left out because it holds the parts of a number together.
        if (before is ' ' or '\t' or 0x3000 or 0x200B || (before is >= 0x2000 and <= 0x200A and not 0x2007)) return true;
        // A hyphen before a digit may be a minus sign, so "-5" stays whole.
        if (before == '-' && after is not (>= '0' and <= '9')) return !NeverFirst.Contains((char)after);
        if (!IsIdeographic(before) && !IsIdeographic(after)) return false;
        // Without the range checks the cast would cut off high bits: U+2FF0C would pass for the
        // comma U+FF0C.
        return !(after < 0x10000 && NeverFirst.Contains((char)after)) && !(before < 0x10000 && NeverLast.Contains((char)before));
    }

    const string NeverFirst = "!%),.:;?]}¢°’”‰′″℃、。々〉》」』】〕〗〙〛〜〞〟ぁぃぅぇぉっゃゅょゎ゛゜ゝゞァィゥェォッャュョヮヵヶ・ーヽヾ！％），．：；？］｝～｡｣､･…‥·—";
    const string NeverLast = "$([{£¥‘“〈《「『【〔〖〘〚〝＄（［｛｢￡￥";

    /// <summary>
    /// Hangul lies outside these ranges, so Korean breaks at blanks like Latin text.
    /// </summary>
    static bool IsIdeographic(int c) =>
        c is >= 0x2E80 and <= 0x312F or >= 0x3190 and <= 0xA4CF or >= 0xF900 and <= 0xFAFF or >= 0xFE30 and <= 0xFE4F
            or >= 0xFF00 and <= 0xFF9F or >= 0x20000 and <= 0x3FFFF;
}
