using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Toybox;

/// <summary>A point where two colliders touch.</summary>
/// <param name="Position">The point in world space.</param>
/// <param name="Normal">Points from the other collider to the receiver's: ground gives "up".</param>
/// <param name="Collider">The receiver's own collider.</param>
public readonly record struct ContactPoint(Vector3 Position, Vector3 Normal, Collider Collider);

/// <summary>A contact of two colliders, seen from one of them.</summary>
public readonly struct Contact
{
    internal const int MostPoints = 4;

    readonly Places places;
    readonly int count;

    internal Contact(
        Collider own, Collider other, Body? otherBody, Vector3 relativeVelocity,
        ReadOnlySpan<(Vector3 Position, Vector3 Normal)> points, float side)
    {
        Own = own;
        Other = other;
        OtherBody = otherBody;
        RelativeVelocity = relativeVelocity;
        count = points.Length;
        for (var i = 0; i < count; i++) places[i] = new ContactPoint(points[i].Position, points[i].Normal * side, own);
    }

    /// <summary>The receiver's own collider.</summary>
    public Collider Own { get; }

    /// <summary>The collider that it touches.</summary>
    public Collider Other { get; }

    /// <summary>The body of the other collider; null for static ground.</summary>
    public Body? OtherBody { get; }

    /// <summary>The object of the other body, or of the other collider when it has no body.</summary>
    public GameObject OtherObject => OtherBody is { } body ? body.GameObject : Other.GameObject;

    /// <summary>The velocity of the other body relative to the receiver's, from before the impact.</summary>
    public Vector3 RelativeVelocity { get; }

    /// <summary>Up to four contact points; empty when the contact has ended.</summary>
    [UnscopedRef]
    public ReadOnlySpan<ContactPoint> Points => ((ReadOnlySpan<ContactPoint>)places)[..count];

    [InlineArray(MostPoints)]
    struct Places
    {
        ContactPoint first;
    }
}
