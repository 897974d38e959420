namespace Toybox;

/// <summary>What becomes of a text that does not fit.</summary>
public enum Overflow { Show, Ellipsis }

/// <summary>How a label sets its text; it can be read from one label and given to another.</summary>
public readonly record struct TextStyle()
{
    /// <summary>The first font; null for the default one.</summary>
    public Font? Font { get; init; }

    /// <summary>The height of the type in units of the canvas.</summary>
    public float Size { get; init; } = 36;

    /// <summary>Takes the largest size between the two bounds at which the text fits.</summary>
    public bool AutoSize { get; init; }
    /// <summary>The bounds of the automatic size.</summary>
    public float SmallestSize { get; init; } = 18;
    public float LargestSize { get; init; } = 72;

    public Align Align { get; init; } = Align.TopLeft;
    public bool Wrap { get; init; } = true;
    public Overflow Overflow { get; init; }

    /// <summary>With automatic size, the text wraps only once it has shrunk to the smallest.</summary>
    public bool ShrinkFirst { get; init; }

    /// <summary>The distance of the lines as a multiple of the font's own.</summary>
    public float LineSpacing { get; init; } = 1;
    public Padding Margins { get; init; }
    public bool Bold { get; init; }

    /// <summary>Gives all digits the same width, so that a running clock stands still.</summary>
    public bool EqualDigits { get; init; }
}
