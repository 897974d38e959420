namespace Toybox;

/// <summary>
/// The length that a component wants along one axis: the least, the preferred, and its weight when spare room is shared out.
/// </summary>
public readonly record struct Extent(float Minimum, float Preferred, float Flexible = 0);

/// <summary>A component that tells a layout which size it wants.</summary>
public interface IMeasured
{
    /// <summary>The wanted width or height. The width is known by the time that the height is asked for.</summary>
    Extent Measure(bool vertical);
}
