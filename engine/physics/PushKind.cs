namespace Toybox;

/// <summary>The kind of amount that is given to a push or a twist.</summary>
public enum PushKind
{
    /// <summary>A force in newtons, or a torque in newton metres, that acts for one step.</summary>
    Force,

    /// <summary>An acceleration in metres or radians per second squared, for one step, whatever the mass.</summary>
    Acceleration,

    /// <summary>An impulse in newton seconds, at once.</summary>
    Impulse,

    /// <summary>A change of velocity in metres or radians per second, at once, whatever the mass.</summary>
    Velocity,
}
