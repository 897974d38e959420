using Lumbervane.Platform.Systems.User;

namespace LV.CorePlatform;

/// <summary>A platform user: an online id, its platform, and a display name.</summary>
/// <remarks>
/// Without an online platform every machine has the same user, so tell the players of a network game apart by their connection.
/// </remarks>
public struct BaseUserInfo : IEquatable<BaseUserInfo>
{
    string? name;

    public BaseUserInfo(OnlineID userID, PlatformKeys platform, string? name) => Set(userID, platform, name);

    public BaseUserInfo(OnlineID userID, int platform, string? name)
        : this(userID, PlatformKeyUtils.ConvertPlatformIndexToKey(platform), name) { }

    /// <summary>The blank user. Without an online platform the local user equals it.</summary>
    public static BaseUserInfo Nobody => new(0, PlatformKeys.None, "");

    public OnlineID OnlineID { readonly get; private set; }
    public PlatformKeys platformKey { readonly get; private set; }
    public readonly string userName => name ?? "";

    /// <summary>The id as a number; 0 when it is not numeric.</summary>
    public readonly ulong userID => OnlineID.GetAsUlong();

    public readonly UserInfo LVInfo => new(PlatformKeyUtils.GetID(platformKey), OnlineID);

    public void Set(OnlineID userID, PlatformKeys platform, string? name)
    {
        OnlineID = userID;
        platformKey = platform;
        this.name = name;
    }

    /// <summary>Resets to <see cref="Nobody"/>.</summary>
    public void Blank() => this = Nobody;

    /// <summary>Whether both are the same user under the same name.</summary>
    public readonly bool RawEquals(BaseUserInfo check) => this == check && userName == check.userName;

    /// <summary>Compares platforms and numeric ids, but not names.</summary>
    public static bool operator ==(BaseUserInfo a, BaseUserInfo b) => a.platformKey == b.platformKey && a.userID == b.userID;
    public static bool operator !=(BaseUserInfo a, BaseUserInfo b) => !(a == b);

    public readonly bool Equals(BaseUserInfo other) => this == other;
    public override readonly bool Equals(object? obj) => obj is BaseUserInfo user && this == user;
    public override readonly int GetHashCode() => HashCode.Combine(platformKey, userID);
    public override readonly string ToString() => $"{platformKey}:{userID}:{userName}";
}
