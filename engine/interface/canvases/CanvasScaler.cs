namespace Toybox;

/// <summary>How the units of a canvas depend on the size of the picture.</summary>
public enum ScaleMode
{
    /// <summary>A unit always has the same number of pixels.</summary>
    Fixed,

    /// <summary>The scale lies between the ratios of width and height, by weight.</summary>
    Match,

    /// <summary>The smaller ratio: the whole reference size is always visible.</summary>
    Expand,
}

/// <summary>Scales a canvas, so that its units do not depend on the screen.</summary>
public sealed class CanvasScaler : Component
{
    /// <summary>The aspect ratios for which pages are laid out. In narrower and wider windows everything becomes smaller instead.</summary>
    const float Narrowest = 4 / 3f, Widest = 64 / 27f;

    public ScaleMode Mode { get; set; } = ScaleMode.Match;

    /// <summary>The size of the picture at which one unit is one pixel.</summary>
    public Vector2 Reference { get; set; } = new(1920, 1080);

    /// <summary>The weight of the height against the width, from 0 to 1.</summary>
    public float Weight { get; set; } = 0.5f;

    /// <summary>The pixels in a unit in the fixed mode.</summary>
    public float Factor { get; set; } = 1;

    /// <summary>The pixels in a unit when the picture has a given size.</summary>
    public float ScaleFor(Vector2 picture)
    {
        var ratio = picture / Reference;
        var scale = Mode switch
        {
            ScaleMode.Match => MathF.Pow(Math.Min(ratio.X, picture.Y * Widest / Reference.X), 1 - Weight)
                * MathF.Pow(Math.Min(ratio.Y, picture.X / Narrowest / Reference.Y), Weight),
            ScaleMode.Expand => Math.Min(ratio.X, ratio.Y),
            _ => Factor,
        };
        return scale is > 0 and < 1000 ? scale : 1;
    }
}
