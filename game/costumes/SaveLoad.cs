using Costumes;
using KZ.Data;
using LV.CorePlatform;

/// <summary>Holds the store of saved costumes, under the pool's object, and has it read once.</summary>
public sealed class SaveLoad : Component
{
    /// <summary>The one under the global object, or null.</summary>
    public static SaveLoad? I { get; private set; }

    public CostumeSaveLoad CostumeSaveLoad { get; } = new();

    /// <summary>Whether the store has been read; also true when its file was missing or damaged.</summary>
    public bool HasLoaded => CostumeSaveLoad.HasLoaded;

    /// <summary>Reads the store, at once or when the platform has its file.</summary>
    public void Load()
    {
        if (HasLoaded) return;
        var platform = BasePlatformManager.Instance;
        if (platform == null || (PrefManager.Initialised && !platform.IsLocalLoading)) CostumeSaveLoad.Read();
        // All files and not only ours: the settings take the end of any load for theirs, and would begin empty.
        else if (!platform.IsLocalLoading) platform.LoadSavedData();
    }

    protected override void OnAttached()
    {
        I = this;
        PlatformEvents.OnLoadLocalFilesCompleteEvent += OnFilesLoaded;
    }

    protected override void OnDestroyed() => PlatformEvents.OnLoadLocalFilesCompleteEvent -= OnFilesLoaded;

    void OnFilesLoaded(string[] files)
    {
        if (HasLoaded) return;
        if (files.Contains(CostumeSaveLoad.SaveFile)) CostumeSaveLoad.Read();
        else BasePlatformManager.Instance.LoadSavedData([CostumeSaveLoad.SaveFile]);
    }

    internal static void ResetStatics() => I = null;
}
