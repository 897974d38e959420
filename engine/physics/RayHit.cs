namespace Toybox;

/// <summary>Where a ray or a swept sphere has met a collider.</summary>
/// <param name="Point">The place of the touch in the world.</param>
/// <param name="Normal">The way out of the surface.</param>
/// <param name="Distance">How far the ray or the sphere had come.</param>
/// <param name="Collider">What was hit.</param>
/// <param name="Body">Its body; null for static ground.</param>
public readonly record struct RayHit(Vector3 Point, Vector3 Normal, float Distance, Collider Collider, Body? Body);
