using LV.CorePlatform;
using Skein.Objects;

namespace KZ.Networking.Objects;

/// <summary>Who sits at a connection, as the platform knows them.</summary>
public sealed class NetPlatform : NetConnectionAssociation
{
    public BaseUserInfo UserInfo = new();

    /// <summary>The name of the player with a controller.</summary>
    public string GetName(int controllerID) => UserInfo.userName;

    public override string ToString() => $"[{ConnectionId}] {UserInfo.userName}";
}
