namespace Toybox;

/// <summary>A hit of a ray or a moving sphere.</summary>
/// <param name="Point">The point of contact in world space.</param>
/// <param name="Normal">The outward normal of the surface.</param>
/// <param name="Distance">The distance that the ray or the sphere has covered.</param>
/// <param name="Collider">The collider that was hit.</param>
/// <param name="Body">The collider's body; null for static ground.</param>
public readonly record struct RayHit(Vector3 Point, Vector3 Normal, float Distance, Collider Collider, Body? Body);
