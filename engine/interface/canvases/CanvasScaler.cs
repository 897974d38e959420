namespace Toybox;

/// <summary>How a canvas follows the size of the picture.</summary>
public enum ScaleMode
{
    /// <summary>One unit is always so many pixels.</summary>
    Fixed,

    /// <summary>Between the ratios of width and height, by weight.</summary>
    Match,

    /// <summary>The smaller ratio: the whole reference size is always seen.</summary>
    Expand,
}

/// <summary>Gives a canvas units that do not depend on the screen.</summary>
public sealed class CanvasScaler : Component
{
    /// <summary>The narrowest shape that pages are laid out for. A window beside another is narrower still, and shows everything smaller.</summary>
    const float Narrowest = 4 / 3f;

    public ScaleMode Mode { get; set; } = ScaleMode.Match;

    /// <summary>The size of the picture at which one unit is one pixel.</summary>
    public Vector2 Reference { get; set; } = new(1920, 1080);

    /// <summary>0 follows the width, 1 the height.</summary>
    public float Weight { get; set; } = 0.5f;

    /// <summary>The pixels of a unit in the fixed mode.</summary>
    public float Factor { get; set; } = 1;

    /// <summary>The pixels of a unit on a picture of a size.</summary>
    public float ScaleFor(Vector2 picture)
    {
        var ratio = picture / Reference;
        var scale = Mode switch
        {
            ScaleMode.Match => MathF.Pow(ratio.X, 1 - Weight) * MathF.Pow(Math.Min(ratio.Y, picture.X / Narrowest / Reference.Y), Weight),
            ScaleMode.Expand => Math.Min(ratio.X, ratio.Y),
            _ => Factor,
        };
        return scale is > 0 and < 1000 ? scale : 1;
    }
}
