namespace Toybox;

/// <summary>How a text that does not fit is shown.</summary>
public enum Overflow { Show, Ellipsis }

/// <summary>The appearance of a label's text, which can be copied from one label to another.</summary>
public readonly record struct TextStyle()
{
    /// <summary>The first font; null for the default one.</summary>
    public Font? Font { get; init; }

    /// <summary>The type size in units of the canvas.</summary>
    public float Size { get; init; } = 36;

    /// <summary>Whether the largest size between the two bounds is chosen at which the text fits.</summary>
    public bool AutoSize { get; init; }
    /// <summary>The bounds of the automatic size.</summary>
    public float SmallestSize { get; init; } = 18;
    public float LargestSize { get; init; } = 72;

    public Align Align { get; init; } = Align.TopLeft;
    public bool Wrap { get; init; } = true;
    public Overflow Overflow { get; init; }

    /// <summary>With automatic size, whether the text shrinks to the smallest size before it wraps.</summary>
    public bool ShrinkFirst { get; init; }

    /// <summary>The distance between lines, relative to the font's own.</summary>
    public float LineSpacing { get; init; } = 1;
    public Padding Margins { get; init; }
    public bool Bold { get; init; }

    /// <summary>Whether all digits have the same width, so that a running clock does not jitter.</summary>
    public bool EqualDigits { get; init; }
}
