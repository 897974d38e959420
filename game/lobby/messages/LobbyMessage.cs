using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>Base of the messages between lobby members. The header holds the channel, and a type byte selects the class.</summary>
/// <remarks>An instance of this class itself is a request without data.</remarks>
public class LobbyMessage : PlatformMessageBase
{
    public LobbyMessage() { }

    public LobbyMessage(MessageTypes channel, byte type) => Address(channel, type);

    /// <summary>One of <see cref="LobbyMessageFlags"/>.</summary>
    public byte Type { get; set => Change(ref field, value); }

    /// <summary>Sets channel and type for the next time that the message is sent.</summary>
    public void Address(MessageTypes channel, byte type)
    {
        MessageType = channel;
        Type = type;
    }

    /// <summary>Reads the data after the type byte. Missing data reads as zero or empty.</summary>
    public virtual void DeserializeFromLobbyMessage(DataReader reader) { }

    protected override void Serialize(DataWriter writer)
    {
        base.Serialize(writer);
        writer.WriteByte(Type);
    }

    protected override void Deserialize(DataReader reader)
    {
        base.Deserialize(reader);
        Type = reader.ReadByte();
        DeserializeFromLobbyMessage(reader);
    }

    /// <summary>Sets a field, and marks the message as changed if the value differs.</summary>
    protected void Change<T>(ref T field, T value)
    {
        Dirty |= !EqualityComparer<T>.Default.Equals(field, value);
        field = value;
    }

    /// <summary>Sets a user, and also compares the name, because that is sent too.</summary>
    protected void Change(ref BaseUserInfo field, BaseUserInfo value)
    {
        Dirty |= !field.RawEquals(value) || field.OnlineID != value.OnlineID;
        field = value;
    }

    protected static void WriteUser(DataWriter writer, BaseUserInfo user)
    {
        writer.WriteString(user.OnlineID);
        writer.WriteInt32((int)user.platformKey);
        writer.WriteString(user.userName);
    }

    protected static BaseUserInfo ReadUser(DataReader reader) => new(reader.ReadString(), reader.ReadInt32(), reader.ReadString());

    /// <summary>Reads the length of a list, limited to the entries that the remaining bytes can hold.</summary>
    protected static int ReadCount(DataReader reader, int smallestEntry) => Math.Clamp(reader.ReadInt16(), 0, reader.Left / smallestEntry);
}
