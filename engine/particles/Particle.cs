namespace Toybox;

/// <summary>One particle as it starts; in the world, or in its system's space when that is local.</summary>
/// <param name="Rotation">The angle on the screen, in degrees.</param>
/// <param name="Spin">How fast it turns, in degrees a second.</param>
public record struct Particle(Vector3 Position, Vector3 Velocity, Colour Colour, float Size, float Lifetime, float Rotation = 0, float Spin = 0)
{
    internal float Age;
}
