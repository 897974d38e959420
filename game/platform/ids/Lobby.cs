using System.Globalization;
using Lumbervane.Platform.Systems.Online;
using Wire;
using PlatformID = Lumbervane.Platform.Systems.PlatformID;

namespace LV.CorePlatform.Utils;

/// <summary>
/// Serialises lobby ids for network messages and as texts: a kind, the value, the platform. A missing id is only the kind 0.
/// </summary>
public static class Lobby
{
    public const string LobbyDataUpdateFlag = "LOBBY_UPDATE";

    enum Kind : byte { None, Guid, Text, Number }

    public static void Serialize(NetworkWriter writer, ILobbyID? lobbyID)
    {
        switch (lobbyID)
        {
            case LobbyGUID id: SerializeGUID(writer, id); break;
            case LobbyStringID id: SerializeString(writer, id); break;
            case LobbyLongID id: SerializeLong(writer, id); break;
            default: writer.Write((byte)Kind.None); break;
        }
    }

    public static void SerializeGUID(NetworkWriter writer, LobbyGUID serialize)
    {
        writer.Write((byte)Kind.Guid);
        writer.Write(serialize.Value.ToByteArray(), 16);
        writer.Write((byte)serialize.Platform);
    }

    public static void SerializeString(NetworkWriter writer, LobbyStringID serialize)
    {
        writer.Write((byte)Kind.Text);
        writer.Write(serialize.Value);
        writer.Write((byte)serialize.Platform);
    }

    public static void SerializeLong(NetworkWriter writer, LobbyLongID serialize)
    {
        writer.Write((byte)Kind.Number);
        writer.Write(serialize.Value);
        writer.Write((byte)serialize.Platform);
    }

    /// <summary>Reads exactly the bytes of one id, since more fields follow.</summary>
    public static ILobbyID? Deserialize(NetworkReader reader) => (Kind)reader.ReadByte() switch
    {
        Kind.Guid => new LobbyGUID(new Guid(reader.ReadBytes(16)), (PlatformID)reader.ReadByte()),
        Kind.Text => new LobbyStringID(reader.ReadString(), (PlatformID)reader.ReadByte()),
        Kind.Number => new LobbyLongID(reader.ReadUInt64(), (PlatformID)reader.ReadByte()),
        _ => null,
    };

    /// <summary>The id as a short text, which is the same for equal ids; null for null.</summary>
    public static string? StringSerialize(ILobbyID? lobbyID)
    {
        string? value = lobbyID switch
        {
            LobbyGUID id => id.Value.ToString(),
            LobbyStringID id => id.Value,
            LobbyLongID id => id.Value.ToString(CultureInfo.InvariantCulture),
            _ => null,
        };
        return value is null ? null : $"{(byte)KindOf(lobbyID)}&{(byte)lobbyID!.Platform}&{value}&";
    }

    static Kind KindOf(ILobbyID? id) => id switch
    {
        LobbyGUID => Kind.Guid,
        LobbyStringID => Kind.Text,
        LobbyLongID => Kind.Number,
        _ => Kind.None,
    };
}
