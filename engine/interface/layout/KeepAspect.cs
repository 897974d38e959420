/*
 * Recomputes an object's size from its own width or height, or from its parent's size, whenever
 * the component is enabled, its rectangle changes or a setting is assigned.
 */
namespace Toybox;

/// <summary>The sides that an aspect fitter changes.</summary>
public enum AspectMode { WidthSetsHeight, HeightSetsWidth, FitInParent, CoverParent }

/// <summary>Keeps the aspect ratio of an object.</summary>
public sealed class KeepAspect : Component
{
    public AspectMode Mode
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    /// <summary>The ratio of width to height; values that are not positive are ignored.</summary>
    public float Ratio
    {
        get;
        set
        {
            // Infinity and NaN are dropped too, so Fit can divide by the ratio.
            if (!float.IsFinite(value) || value <= 0) return;
            field = value;
            Apply();
        }
    } = 1;

    /// <summary>
    /// True while Fit sets the size, so that a resulting OnRectangleChanged does not start Apply
    /// again.
    /// </summary>
    bool applying;

    protected override void OnEnabled() => Apply();
    protected override void OnRectangleChanged() => Apply();

    void Apply()
    {
        if (GameObject is null || Area is not { } area || !Running || applying) return;
        applying = true;
        Fit(area);
        applying = false;
    }

    void Fit(RectArea area)
    {
        var size = area.Size;
        switch (Mode)
        {
            case AspectMode.WidthSetsHeight: area.Size = size with { Y = size.X / Ratio }; break;
            case AspectMode.HeightSetsWidth: area.Size = size with { X = size.Y * Ratio }; break;
            default:
                if (area.Parent is not RectArea { Size: { X: > 0, Y: > 0 } room }) return;
                // True takes the parent's full height, false its full width. For a 200 by 100
                // parent and ratio 1, FitInParent gives 100 by 100 and CoverParent 200 by 200.
                var tall = room.X / room.Y > Ratio == (Mode == AspectMode.FitInParent);
                area.Stretch();
                area.Size = tall ? new Vector2(room.Y * Ratio, room.Y) : new Vector2(room.X, room.X / Ratio);
                break;
        }
    }
}
