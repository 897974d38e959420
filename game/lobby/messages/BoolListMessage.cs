using LV.CorePlatform.Utils.Data;

namespace KZ.Platform.Lobby.Messages;

/// <summary>A flag for each controller: whether its microphone is active.</summary>
public sealed class BoolListMessage : LobbyMessage
{
    readonly List<bool> points = [];

    public int Total => points.Count;

    /// <summary>The flag at an index; false outside the list.</summary>
    public bool GetPoint(int index) => index >= 0 && index < points.Count && points[index];

    /// <summary>Sets a flag. The list grows only for one that is true.</summary>
    public void SetPoint(int index, bool value)
    {
        if (index < 0 || GetPoint(index) == value) return;
        while (points.Count <= index) points.Add(false);
        points[index] = value;
        Dirty = true;
    }

    public override void DeserializeFromLobbyMessage(DataReader reader)
    {
        points.Clear();
        for (var left = ReadCount(reader, 1); left > 0; left--) points.Add(reader.ReadBool());
        Dirty = true;
    }

    protected override void Serialize(DataWriter writer)
    {
        base.Serialize(writer);
        writer.WriteInt16((short)points.Count);
        foreach (var point in points) writer.WriteBool(point);
    }
}
