namespace Costumes;

/// <summary>Where a list of costumes in a menu comes from, and where its changes go.</summary>
public abstract class CostumeUISaveLoad : Component
{
    public abstract int GetMaxSaves();
    public abstract List<CostumeSaveEntry> GetCostumeSaveList();
    public abstract CostumeSaveEntry? GetCostumeSaveAtIndex(int index);

    /// <summary>Replaces the costume at an index, or without one adds it. Gives where it lies; null when it was not taken.</summary>
    public abstract int? SetCostumeSaveAtIndex(int? index, CostumeSaveEntry entry);

    public abstract void DeleteCostumeSaveAtIndex(int index);
    public abstract void CloudLoadCostume(string code, Action<bool, CostumeSaveEntry?> callback);
    public abstract void CloudSaveCostumeAtIndex(int? index, CostumeSaveEntry entry, Action<bool> callback);
    public abstract void DeleteCloudSaveAtIndex(int index);
}
