namespace Costumes;

/// <summary>Base of the sources of costume lists in menus, which also store their changes.</summary>
public abstract class CostumeUISaveLoad : Component
{
    public abstract int GetMaxSaves();
    public abstract List<CostumeSaveEntry> GetCostumeSaveList();
    public abstract CostumeSaveEntry? GetCostumeSaveAtIndex(int index);

    /// <summary>Replaces the costume at an index, or without an index adds it. Returns its index; null when it was not stored.</summary>
    public abstract int? SetCostumeSaveAtIndex(int? index, CostumeSaveEntry entry);

    public abstract void DeleteCostumeSaveAtIndex(int index);
    public abstract void CloudLoadCostume(string code, Action<bool, CostumeSaveEntry?> callback);
    public abstract void CloudSaveCostumeAtIndex(int? index, CostumeSaveEntry entry, Action<bool> callback);
    public abstract void DeleteCloudSaveAtIndex(int index);
}
