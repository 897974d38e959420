/*
 * Walks the labels and plates below the given roots and yields one sentence per fault, so an empty
 * result means the layout passed. Faults brings the canvases up to date, tests each label on its
 * own, then against its clip, the screen, its plate and the labels accepted before it, and last
 * looks at the plates. It is an iterator: nothing runs, not even the layout, until a caller
 * enumerates it, and a second enumeration repeats the work.
 */
using System.Text.RegularExpressions;
using KZ.UI;

namespace Tests.game.ui;

/// <summary>Finds what is wrong with the texts on the screen, from the layout alone.</summary>
public static partial class TextCheck
{
    /// <summary>The faults of the texts and plates below some objects, which must not overlap each other either.</summary>
    public static IEnumerable<string> Faults(params Transform[] roots)
    {
        Canvases.Arrange();
        var screen = new Rect(Vector2.Zero, ScreenArea.Size);
        var seen = new List<(Label Label, Rect Ink)>();
        foreach (var label in roots.SelectMany(static root => root.GetAllInChildren<Label>()))
        {
            if (!label.ActiveAndEnabled || label.Text == "") continue;
            var name = $"\"{label.Text}\"";
            if (Key().IsMatch(label.Text)) yield return $"{name} shows a key";
            // Goes by runes, not chars, so that a character made of two surrogates is looked up as
            // one code point.
            if (label.Text.EnumerateRunes()
                .Any(rune => !Blanks.Is(rune.Value) && Fonts.Find(rune.Value, Fonts.Default!, "", 0, null).Glyph <= 0))
                yield return $"{name} lacks a glyph";
            if (label.DrawnSize < HouseStyle.SmallestText) yield return $"{name} is too small";
            // Input fields and scrolling texts may be longer than their box.
            if (label.GetInParents<InputField>() != null || label.Get<AutoScrollUI>() != null) continue;
            if (label.IsCut || BreaksAWord(label)) yield return $"{name} is cut";

            var bounds = Hands.OnScreen(label, label.TextBounds);
            var clip = label.GetInParents<Clip>();
            // A label scrolled even partly out of its clip is neither measured further nor
            // remembered for the overlap test.
            if (clip != null && !Inside(bounds, Hands.OnScreen(clip))) continue;
            if (!Inside(bounds, screen)) yield return $"{name} leaves the screen";
            if (PlateOf(label).Live() is { } plate && !Inside(bounds, Hands.OnScreen(plate))) yield return $"{name} leaves its plate";

            // Lines have air above and below their letters.
            var air = new Vector2(1, bounds.Height / label.LineCount * 0.15f);
            var ink = new Rect(bounds.Min + air, bounds.Size - 2 * air);
            // Strict comparisons let edges touch. Looking only at earlier labels reports each pair
            // once.
            foreach (var other in seen.Where(other => Vector2.LessThanAll(ink.Min, other.Ink.Max)
                && Vector2.LessThanAll(other.Ink.Min, ink.Max)))
                yield return $"{name} overlaps \"{other.Label.Text}\"";
            seen.Add((label, ink));
        }

        foreach (var plate in roots.SelectMany(static root => root.GetAllInChildren<Image>()))
        {
            if (plate.Name != "Plate" || plate.GetInParents<Clip>() != null) continue;
            var strip = HouseStyle.PromptStrip * plate.Area!.Canvas!.Root.Scale;
            if (!Inside(Hands.OnScreen(plate), new Rect(0, strip, screen.Width, screen.Height - strip)))
                yield return $"{plate.Transform.Parent!.Name} leaves the screen or reaches into the prompts";
        }
    }

    /// <summary>
    /// Allows one unit of slack on each side: -1 to 1921 still lies inside 0 to 1920.
    /// </summary>
    static bool Inside(Rect inner, Rect outer) =>
        Vector2.GreaterThanOrEqualAll(inner.Min, outer.Min - Vector2.One) && Vector2.LessThanOrEqualAll(inner.Max, outer.Max + Vector2.One);

    /// <summary>
    /// A word is whole if some line contains it. Tags go first, or their names would count as words
    /// that no line shows.
    /// </summary>
    static bool BreaksAWord(Label label) => label.LineCount > 1 && label.Lines is var lines
        && Word().Matches(Tag().Replace(label.Text, "")).Any(word => !lines.Exists(line => line.Contains(word.Value)));

    /// <summary>
    /// The nearest ancestor with a child called "Plate" wins. Null means that the label has no
    /// plate to leave.
    /// </summary>
    static Transform? PlateOf(Label label)
    {
        for (var at = label.Transform.Parent; at != null; at = at.Parent)
            if (at.Find("Plate") is { } plate) return plate;
        return null;
    }

    /// <summary>
    /// Matches MENU_START but not FPS, because an underscore and a further part are required.
    /// </summary>
    [GeneratedRegex(@"\b[A-Z]{2,}(_[A-Z0-9]+)+\b")]
    private static partial Regex Key();

    [GeneratedRegex("[A-Za-zÀ-ÿ]+")]
    private static partial Regex Word();

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tag();
}
