/*
 * Takes the results of a back-end's storage passes into the base store: each completion method
 * clears its busy flag before it announces the end.
 */
using Lumbervane.Platform.Systems.Storage;
using LV.CorePlatform.Base.Client.Part;

namespace LV.CorePlatform.LVPlatform;

/// <summary>The bridge's store. It starts no pass itself: a back-end does, and reports the end.</summary>
public class LVLoadCarrier(BasePlatformManager manager) : BaseStorage(manager)
{
    protected readonly MultiStorageTask storageTask = new();

    public override bool IsBusy => IsLoading || IsSaving;

    public void SaveComplete(MultiStorageTask task)
    {
        IsSaving = false;
        RemoveUnused();
        CompleteSaveData();
    }

    public void LoadComplete(MultiStorageTask task)
    {
        // Names and contents are paired by position; a missing list counts as empty, and a surplus
        // in the longer one is ignored.
        foreach (var (file, data) in (task.Files ?? []).Zip(task.Data ?? [])) LogicAddData(file, data);
        IsLoading = false;
        RemoveUnused();
        CompleteLoadData();
    }

    protected override void SaveData() { }
    protected override void LoadData() { }
}
