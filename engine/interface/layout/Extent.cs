namespace Toybox;

/// <summary>What a thing says about its length along one axis: the least, the one it would like, and how eagerly it takes spare room.</summary>
public readonly record struct Extent(float Minimum, float Preferred, float Flexible = 0);

/// <summary>A component with an opinion about the size of its object.</summary>
public interface IMeasured
{
    /// <summary>The wanted width or height. For the height the width already stands.</summary>
    Extent Measure(bool vertical);
}
