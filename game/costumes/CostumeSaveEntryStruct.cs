namespace Costumes;

/// <summary>A costume by value: later changes of the entry do not reach it. The default one wears nothing.</summary>
public struct CostumeSaveEntryStruct(CostumeSaveEntry entry)
{
    public int Version = entry.Version;
    public string? Name = entry.Name;
    public string? Voice = entry.Voice;
    public CostumeCloudSaveLoad.CostumeCloudData? CloudData = entry.CloudData;

    // A file may say "null" for any member.
    public CostumeSaveEntry.CostumeSaveItem[]? Items = entry.CostumeSaveItemList?.ToArray();
}
