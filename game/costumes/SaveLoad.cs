using Costumes;
using KZ.Data;
using LV.CorePlatform;

/// <summary>Holds the saved costumes below the pool's object, and loads them once.</summary>
public sealed class SaveLoad : Component
{
    /// <summary>The instance below the global object, or null.</summary>
    public static SaveLoad? I { get; private set; }

    public CostumeSaveLoad CostumeSaveLoad { get; } = new();

    /// <summary>Whether the costumes have been read. Also true when the file was missing or damaged.</summary>
    public bool HasLoaded => CostumeSaveLoad.HasLoaded;

    /// <summary>Reads the costumes, at once or when the platform has loaded their file.</summary>
    public void Load()
    {
        if (HasLoaded) return;
        var platform = BasePlatformManager.Instance;
        if (platform == null || (PrefManager.Initialised && !platform.IsLocalLoading)) CostumeSaveLoad.Read();
        // All files are loaded, and not only this one: the settings take the end of any load for theirs, and would start empty.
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
