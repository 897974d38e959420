using KZ.Networking.Utils;
using Voriz;

namespace Costumes;

/// <summary>A costume as it is saved, chosen and worn. Copy an instance from elsewhere before you keep or change it.</summary>
public sealed class CostumeSaveEntry
{
    public const int MostItems = 32, LongestName = 64;

    /// <summary>The highest id of a dye.</summary>
    public const int Dyes = 12;

    /// <summary>A worn item and its dye; dye 0 leaves the item as it was designed.</summary>
    public record struct CostumeSaveItem(ushort ItemId, ushort ColorId = 0)
    {
        public CostumeSaveItem(CostumeObject item) : this(item.Id) { }
    }

    public int Version = 1;
    public string Name = "";

    /// <summary>The name of a voice; empty for a random one.</summary>
    public string Voice = "";

    /// <summary>The costume's record at the costume service; null when it was never shared.</summary>
    public CostumeCloudSaveLoad.CostumeCloudData? CloudData;

    public List<CostumeSaveItem> CostumeSaveItemList = [];

    public CostumeSaveEntry() { }

    public CostumeSaveEntry(CostumeSaveEntry other) : this(new CostumeSaveEntryStruct(other)) { }

    public CostumeSaveEntry(CostumeSaveEntryStruct value)
    {
        Version = value.Version;
        Name = value.Name ?? "";
        Voice = value.Voice ?? "";
        CloudData = value.CloudData;
        CostumeSaveItemList = [.. value.Items ?? []];
    }

    /// <summary>Creates a costume from item ids; with <paramref name="includesColorIds"/> each is followed by the id of its dye.</summary>
    public CostumeSaveEntry(ReadOnlySpan<ushort> ids, bool includesColorIds)
    {
        for (var i = 0; i < ids.Length; i += includesColorIds ? 2 : 1)
            CostumeSaveItemList.Add(new CostumeSaveItem(ids[i], includesColorIds && i + 1 < ids.Length ? ids[i + 1] : default));
    }

    /// <summary>Whether both have the same items, in the same dyes and order. Name and voice do not count.</summary>
    public bool Match(CostumeSaveEntry? other) => other is not null && CostumeSaveItemList.SequenceEqual(other.CostumeSaveItemList);

    /// <summary>A sanitised copy, for a costume from a file, a peer or a code.</summary>
    public CostumeSaveEntry Checked()
    {
        var copy = new CostumeSaveEntry(this);
        copy.Name = ForeignText.Clean(copy.Name, LongestName);
        if (!Enum.GetNames<Actor.Voice>().Contains(copy.Voice)) copy.Voice = "";
        copy.CostumeSaveItemList =
            [.. copy.CostumeSaveItemList.Take(MostItems).Select(static item => item.ColorId > Dyes ? item with { ColorId = 0 } : item)];
        return copy;
    }
}
