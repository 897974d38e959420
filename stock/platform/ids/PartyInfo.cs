using Lumbervane.Platform.Systems.Online;

namespace LV.CorePlatform.Utils;

/// <summary>Players who came together: from one lobby object, on one platform.</summary>
public readonly struct PartyInfo(ILobbyID? lobbyID, PlatformKeys platform) : IEquatable<PartyInfo>
{
    public ILobbyID? LobbyID => lobbyID;
    public PlatformKeys platformKey => platform;

    /// <summary>The lobby as a text; null without one.</summary>
    public string? WriteLobby() => Lobby.StringSerialize(lobbyID);

    public static bool operator ==(PartyInfo a, PartyInfo b) => a.platformKey == b.platformKey && ReferenceEquals(a.LobbyID, b.LobbyID);
    public static bool operator !=(PartyInfo a, PartyInfo b) => !(a == b);

    public bool Equals(PartyInfo other) => this == other;
    public override bool Equals(object? other) => other is PartyInfo party && this == party;
    public override int GetHashCode() => HashCode.Combine(platform, lobbyID);
    public override string ToString() => $"{platform}:{WriteLobby()}";
}
