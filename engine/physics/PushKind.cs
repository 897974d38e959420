namespace Toybox;

/// <summary>How the amount of a push is meant.</summary>
public enum PushKind
{
    /// <summary>Newtons (or newton metres) that act for one step.</summary>
    Force,

    /// <summary>Metres (or radians) per second squared for one step, whatever the mass.</summary>
    Acceleration,

    /// <summary>Newton seconds, at once.</summary>
    Impulse,

    /// <summary>Metres (or radians) per second, at once, whatever the mass.</summary>
    Velocity,
}
