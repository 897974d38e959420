using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>A message between lobby members: its channel lies in the header, a type byte selects the class.</summary>
/// <remarks>Bare, it is a request.</remarks>
public class LobbyMessage : PlatformMessageBase
{
    public LobbyMessage() { }

    public LobbyMessage(MessageTypes channel, byte type) => Address(channel, type);

    /// <summary>One of <see cref="LobbyMessageFlags"/>.</summary>
    public byte Type { get; set => Change(ref field, value); }

    /// <summary>Sets channel and type for the next sending.</summary>
    public void Address(MessageTypes channel, byte type)
    {
        MessageType = channel;
        Type = type;
    }

    /// <summary>Reads what follows the type byte. What is missing reads as zero or empty.</summary>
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

    /// <summary>Stores a field, and has the bytes written anew if that changes it.</summary>
    protected void Change<T>(ref T field, T value)
    {
        Dirty |= !EqualityComparer<T>.Default.Equals(field, value);
        field = value;
    }

    /// <summary>The same for a user, whose name travels too.</summary>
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

    /// <summary>The length of a list, but no more entries than the bytes left can hold.</summary>
    protected static int ReadCount(DataReader reader, int smallestEntry) => Math.Clamp(reader.ReadInt16(), 0, reader.Left / smallestEntry);
}
