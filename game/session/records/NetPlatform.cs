using KZ.Networking.Utils;
using KZ.Platform.Utils;
using Lumbervane.Platform.Systems.Online;
using LV.CorePlatform;
using Skein.Objects;
using Wire;
using LobbyIDs = LV.CorePlatform.Utils.Lobby;

namespace KZ.Networking.Objects;

/// <summary>The platform's users at a connection: an entry of "NET_PLATFORMS".</summary>
public sealed class NetPlatform : NetConnectionAssociation
{
    /// <summary>The most further users that a received record keeps.</summary>
    public const int MostOverrides = 8;

    /// <summary>The controller of the user who is signed in.</summary>
    public int mainController;

    public BaseUserInfo UserInfo;

    /// <summary>The platform's lobby that the connection is in, or null.</summary>
    public ILobbyID? CurrentLobbyID;

    /// <summary>Further users with online ids of their own, by controller.</summary>
    public readonly Dictionary<int, BaseUserInfo> overrideNames = [];

    public void SetPlatformData(string? userID, PlatformKeys platform, string? name, int mainController) =>
        SetPlatformData(new BaseUserInfo(userID, platform, name), mainController);

    public void SetPlatformData(string? userID, int platformIndex, string? name, int mainController) =>
        SetPlatformData(new BaseUserInfo(userID, platformIndex, name), mainController);

    public void SetPlatformData(BaseUserInfo userInfo, int mainController)
    {
        UserInfo = userInfo;
        this.mainController = mainController;
    }

    /// <summary>Copies everything but the connection.</summary>
    public void CopyFrom(NetPlatform other)
    {
        if (ReferenceEquals(other, this)) return;
        SetPlatformData(other.UserInfo, other.mainController);
        CurrentLobbyID = other.CurrentLobbyID;
        overrideNames.Clear();
        foreach (var (controller, user) in other.overrideNames) overrideNames[controller] = user;
    }

    /// <summary>The name of the player with a controller: the player's own, the main user's, or that of a guest of the main user.</summary>
    public string GetName(int controllerID)
    {
        if (overrideNames.TryGetValue(controllerID, out var user) && user.userName.Length > 0) return user.userName;
        var position = KZNetUtils.GetConnectionPlayerIndex(ConnectionId, controllerID);
        return position == 0 ? UserInfo.userName : StaticCalls.GetGuestName(UserInfo.userName, position, -1);
    }

    /// <summary>The user with a controller; empty for a guest.</summary>
    public BaseUserInfo GetUserInfo(int controllerID) =>
        overrideNames.TryGetValue(controllerID, out var user) ? user : controllerID == mainController ? UserInfo : default;

    /// <summary>Whether this user, with this name, is at this connection.</summary>
    public bool HasRawUserInfo(BaseUserInfo user) => UserInfo.RawEquals(user) || overrideNames.Values.Any(user.RawEquals);

    public override void Serialize(NetworkWriter writer)
    {
        base.Serialize(writer);
        writer.Write(mainController);
        writer.Write(UserInfo.OnlineID.ToString());
        writer.Write((int)UserInfo.platformKey);
        writer.Write(UserInfo.userName);
        LobbyIDs.Serialize(writer, CurrentLobbyID);
        writer.Write(overrideNames.Count);
        foreach (var (controller, user) in overrideNames)
        {
            writer.Write(controller);
            writer.Write(user.OnlineID.ToString());
            writer.Write(user.userName);
        }
    }

    public override void Deserialize(NetworkReader reader)
    {
        base.Deserialize(reader);
        mainController = reader.ReadInt32();
        UserInfo = new BaseUserInfo(ReadName(reader), reader.ReadInt32(), ReadName(reader));
        CurrentLobbyID = LobbyIDs.Deserialize(reader);
        if (CurrentLobbyID is LobbyStringID lobby) CurrentLobbyID = new LobbyStringID(ForeignText.Clean(lobby.Value), lobby.Platform);

        overrideNames.Clear();
        for (var left = reader.CheckCount(reader.ReadInt32()); left > 0; left--)
        {
            var controller = reader.ReadInt32();
            var user = new BaseUserInfo(ReadName(reader), UserInfo.platformKey, ReadName(reader));
            if (overrideNames.Count < MostOverrides) overrideNames.TryAdd(controller, user);
        }
    }

    public override bool Equals(object? other) => other is NetPlatform platform && platform.ConnectionId == ConnectionId;
    public override int GetHashCode() => ConnectionId;

    public override string ToString() =>
        $"[{ConnectionId}] {UserInfo} : {CurrentLobbyID} : " +
        string.Join('|', overrideNames.Select(static entry => $"[{entry.Key}:{entry.Value}]"));

    static string ReadName(NetworkReader reader) => ForeignText.Clean(reader.ReadString());
}
