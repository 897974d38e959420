/*
 * Opens the sign-in exchange between server and client. The stream carries no field names, so
 * Deserialize must read the three fields in exactly the order in which Serialize writes them.
 */
using Wire;

namespace Skein.Messaging.Messages;

/// <summary>Asks a new client to identify itself, by a <see cref="NetAuthMessage"/>.</summary>
public sealed class NetAuthRequestMessage : MessageBase
{
    public bool IsMatchmakingJoin;
    public ulong[]? PlayerIds;

    /// <summary>Whether the server has a password.</summary>
    public bool RequestPassword;

    /// <summary>
    /// NetMessenger's handlers accept only message types with a parameterless constructor;
    /// Deserialize then fills the fields.
    /// </summary>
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
        // The array may be null, so it goes through the generated helper, whose counterpart reads
        // it back.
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
