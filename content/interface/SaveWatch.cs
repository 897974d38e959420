using LV.CorePlatform;

namespace KZ.Content;

/// <summary>Reports the end of a save that the player has asked for: when the files are written, not when that begins.</summary>
sealed class SaveWatch : Component
{
    /// <summary>Called at the end, with false if the player has given up saving.</summary>
    public Action<bool> Ended = static _ => { };

    /// <summary>Whether the files of the last change are still being written.</summary>
    public bool Waiting;

    protected override void OnEnabled() => PlatformEvents.OnSaveLoadFailEvent += Fail;

    protected override void OnDisabled() => PlatformEvents.OnSaveLoadFailEvent -= Fail;

    // After a failure the platform first asks whether to try again, and only then is the save over.
    protected override void OnFrame()
    {
        if (Waiting && BasePlatformManager.Instance.Live() is not ({ IsLocalSaving: true } or { GUIActive: true })) End(well: true);
    }

    void Fail(bool save)
    {
        if (save) End(well: false);
    }

    void End(bool well)
    {
        Waiting = false;
        Ended(well);
    }
}
