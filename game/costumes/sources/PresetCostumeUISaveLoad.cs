/*
 * Offers the game's preset costumes through the same calls as stored ones: reads go to the pool's
 * preset database at each call, while writes, deletions and cloud calls change nothing and report
 * failure where they can report at all.
 */
namespace Costumes;

/// <summary>The costumes that come with the game. They can only be read.</summary>
public sealed class PresetCostumeUISaveLoad : CostumeUISaveLoad
{
    /// <summary>
    /// Empty while the pool or its database is missing, so the count is then 0 and a lookup gives
    /// null.
    /// </summary>
    public IReadOnlyList<CostumePreset> Presets => CostumePool.I.Live()?.m_CostumePresetDatabase.Live()?.CostumePresets ?? [];

    public override int GetMaxSaves() => Presets.Count;
    public override List<CostumeSaveEntry> GetCostumeSaveList() => [.. Presets.Select(static preset => preset.CostumeSaveEntry)];
    public override CostumeSaveEntry? GetCostumeSaveAtIndex(int index) => Presets.ElementAtOrDefault(index)?.CostumeSaveEntry;
    public override int? SetCostumeSaveAtIndex(int? index, CostumeSaveEntry entry) => null;
    public override void DeleteCostumeSaveAtIndex(int index) { }
    public override void CloudLoadCostume(string code, Action<bool, CostumeSaveEntry?> callback) => callback(false, null);
    public override void CloudSaveCostumeAtIndex(int? index, CostumeSaveEntry entry, Action<bool> callback) => callback(false);
    public override void DeleteCloudSaveAtIndex(int index) { }
}
