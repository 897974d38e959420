using Lumbervane.Platform.Systems.User;
using LV.CorePlatform.Utils.Data;

namespace LV.CorePlatform;

/// <summary>The types of platform messages. Lobbies use the three types that begin with LOBBY.</summary>
public enum MessageTypes
{
    UNKNOWN, GAMEINVITE, BEENKICKED, VOICECHAT_DATA, VOICECHAT_END, USER_MESSAGE, LOBBY_HOST_MESSAGE, LOBBY_CLIENT_MESSAGE,
    LOBBY_USER_MESSAGE, IP_REQUEST, IP_RESULT, PING, PONG, DEBUG,
}

/// <summary>Base class of platform and lobby messages. The type is in the header, the sender's fallback id is the first field.</summary>
public abstract class PlatformMessageBase : PlatformDataWrapper
{
    OnlineID _fallbackID = 0;

    /// <summary>The type. Setting one that does not fit into a byte throws and changes nothing.</summary>
    public MessageTypes MessageType
    {
        get => (MessageTypes)Flag;
        set => Flag = checked((byte)value);
    }

    public OnlineID FallbackID
    {
        set
        {
            if (_fallbackID == value) return;
            _fallbackID = value;
            Dirty = true;
        }
    }

    /// <summary>Moves a reader to the first field after the fallback id.</summary>
    public static void SetToAfterFallbackID(DataReader? reader)
    {
        if (reader is null) return;
        reader.BufferPoint = 0;
        reader.ReadString();
    }

    protected override void Serialize(DataWriter writer) => writer.WriteString(_fallbackID);
    protected override void Deserialize(DataReader reader) => FallbackID = reader.ReadString();
}
