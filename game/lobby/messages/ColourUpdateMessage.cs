using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;
using ColourLock = KZ.Platform.Lobby.LobbyColourLocker.ColourLock;

namespace KZ.Platform.Lobby.Messages;

/// <summary>The whole table of colours and their holders.</summary>
public sealed class ColourUpdateMessage() : LobbyMessage(MessageTypes.LOBBY_HOST_MESSAGE, LobbyMessageFlags.LOBBY_COLOUR_UPDATE)
{
    ColourLock[] locks = [];

    public ColourUpdateMessage(ColourUpdateMessage other) : this() => Copy(other);

    public int Total => locks.Length;

    /// <summary>The entry of a colour; outside the table a free one.</summary>
    public ColourLock GetData(int index) => index >= 0 && index < locks.Length ? locks[index] : new ColourLock();

    /// <summary>Shares the other message's table.</summary>
    public void Copy(ColourUpdateMessage other) => Change(ref locks, other.locks);

    /// <summary>Copies the entries of a table.</summary>
    public void UpdateColourLocks(IReadOnlyList<ColourLock> table)
    {
        if (locks.Length != table.Count) MakeFree(table.Count);
        for (var i = 0; i < locks.Length; i++) Dirty |= locks[i].Copy(table[i]);
    }

    public override void DeserializeFromLobbyMessage(DataReader reader)
    {
        // A missing entry would read as "held by controller 0".
        MakeFree(reader.ReadByte());
        for (var i = 0; i < locks.Length && reader.Left >= sizeof(short); i++)
            if (reader.ReadInt16() is >= 0 and var controller) locks[i].Lock(ReadUser(reader), controller);
    }

    protected override void Serialize(DataWriter writer)
    {
        base.Serialize(writer);
        writer.WriteByte((byte)locks.Length);
        foreach (var entry in locks)
        {
            var controller = (short)entry.Controller;
            writer.WriteInt16(controller);
            if (controller >= 0) WriteUser(writer, entry.User);
        }
    }

    void MakeFree(int count) => Change(ref locks, [.. Enumerable.Range(0, count).Select(static _ => new ColourLock())]);
}
