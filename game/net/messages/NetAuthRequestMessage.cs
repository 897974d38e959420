using Wire;

namespace Skein.Messaging.Messages;

/// <summary>The server asks a new connection who it is.</summary>
public sealed class NetAuthRequestMessage : MessageBase
{
    public bool IsMatchmakingJoin;
    public ulong[]? PlayerIds;

    /// <summary>The server has a password.</summary>
    public bool RequestPassword;

    public NetAuthRequestMessage() { }

    public NetAuthRequestMessage(bool isMatchmakingJoin, ulong[]? playerIds, bool requestPassword)
    {
        IsMatchmakingJoin = isMatchmakingJoin;
        PlayerIds = playerIds;
        RequestPassword = requestPassword;
    }

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write(IsMatchmakingJoin);
        GeneratedNetworkCode._WriteArrayUInt64_None(writer, PlayerIds);
        writer.Write(RequestPassword);
    }

    public override void Deserialize(NetworkReader reader)
    {
        IsMatchmakingJoin = reader.ReadBoolean();
        PlayerIds = GeneratedNetworkCode._ReadArrayUInt64_None(reader);
        RequestPassword = reader.ReadBoolean();
    }
}
