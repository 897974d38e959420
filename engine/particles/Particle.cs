namespace Toybox;

/// <summary>A particle at its start, in world space, or in its system's space if that is local.</summary>
/// <param name="Rotation">The angle on the screen, in degrees.</param>
/// <param name="Spin">The angular velocity in degrees per second.</param>
public record struct Particle(Vector3 Position, Vector3 Velocity, Colour Colour, float Size, float Lifetime, float Rotation = 0, float Spin = 0)
{
    internal float Age;
}
