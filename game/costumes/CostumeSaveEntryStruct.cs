namespace Costumes;

/// <summary>A costume as a value, which later changes of the original do not reach. The default one wears nothing.</summary>
public struct CostumeSaveEntryStruct(CostumeSaveEntry entry)
{
    public int Version = entry.Version;
    public string? Name = entry.Name;
    public string? Voice = entry.Voice;
    public CostumeCloudSaveLoad.CostumeCloudData? CloudData = entry.CloudData;

    // The list may be null, because a file may say "null" for any member.
    public CostumeSaveEntry.CostumeSaveItem[]? Items = entry.CostumeSaveItemList?.ToArray();
}
