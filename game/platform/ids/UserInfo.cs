/*
 * Keys a user by platform and online ID together, compared by value.
 */
namespace Lumbervane.Platform.Systems.User;

/// <summary>A user on one platform.</summary>
public readonly record struct UserInfo(PlatformID platformID, OnlineID onlineID)
{
    public static UserInfo INVALID_ID => new(PlatformID.UNKNOWN, OnlineID.INVALID_ID);

    /// <summary>
    /// Overflow wraps, and equality still compares both fields, so a collision merges no users.
    /// </summary>
    public override int GetHashCode() => unchecked((int)platformID * -2087829359 + onlineID.GetHashCode() + 1946876476);
    public override string ToString() => $"{platformID}-{onlineID}";
}
