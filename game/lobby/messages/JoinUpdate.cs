/*
 * Carries one member's slots as three parallel lists, where an index stands for the same slot in
 * each. A sender calls MakeLists and then fills entries through the setters; the reader does the
 * same with the received count. Serialize and DeserializeFromLobbyMessage must keep the same order
 * of fields.
 */
using Lumbervane.Platform.Systems.User;
using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>All slots of one member, for a newcomer. The three lists have the same length, or are all null.</summary>
public sealed class JoinUpdate : LobbyMessage
{
    // The size of a flag and two empty texts.
    const int SmallestEntry = 9;

    public JoinUpdate() => Type = LobbyMessageFlags.PLAYER_AMOUNT_UPDATE;

    public BaseUserInfo UserInfo { get; set => Change(ref field, value); }
    public bool[]? Allowed { get; private set; }
    public string?[]? Name { get; private set; }
    public OnlineID[]? ID { get; private set; }

    /// <summary>Creates new lists of a length; none for 0.</summary>
    public void MakeLists(int count)
    {
        // Asking for 0 marks a change only if there were lists to drop.
        Dirty |= count > 0 || Allowed is not null;
        (Allowed, Name, ID) = count > 0 ? (new bool[count], new string?[count], new OnlineID[count]) : default;
    }

    public void SetAllowed(int index, bool value) => Set(Allowed, index, value);
    public void SetName(int index, string? value) => Set(Name, index, value);
    public void SetID(int index, OnlineID value) => Set(ID, index, value);

    public override void DeserializeFromLobbyMessage(DataReader reader)
    {
        UserInfo = ReadUser(reader);
        MakeLists(ReadCount(reader, SmallestEntry));
        // With null lists the comparison is false, so a count of 0 reads no entries.
        for (var i = 0; i < Allowed?.Length; i++)
        {
            SetAllowed(i, reader.ReadBool());
            SetName(i, reader.ReadString());
            SetID(i, reader.ReadString());
        }
    }

    protected override void Serialize(DataWriter writer)
    {
        base.Serialize(writer);
        WriteUser(writer, UserInfo);
        // Null lists are written as 0, which MakeLists turns back into null on arrival.
        writer.WriteInt16((short)(Allowed?.Length ?? 0));
        for (var i = 0; i < Allowed?.Length; i++)
        {
            writer.WriteBool(Allowed[i]);
            writer.WriteString(Name![i]);
            writer.WriteString(ID![i]);
        }
    }

    /// <summary>
    /// Ignores an index outside the list, and every index while the lists are null, so MakeLists
    /// has to come first.
    /// </summary>
    void Set<T>(T[]? list, int index, T value)
    {
        if (index >= 0 && index < list?.Length) Change(ref list[index], value);
    }
}
