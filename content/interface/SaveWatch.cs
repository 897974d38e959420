using LV.CorePlatform;

namespace KZ.Content;

/// <summary>Tells how a save ended that the player has asked for: when the disk is done, not when it begins.</summary>
sealed class SaveWatch : Component
{
    /// <summary>Gets false when the player has given up saving.</summary>
    public Action<bool> Ended = static _ => { };

    /// <summary>The files of the last change are still on their way to the disk.</summary>
    public bool Waiting;

    protected override void OnEnabled() => PlatformEvents.OnSaveLoadFailEvent += Fail;

    protected override void OnDisabled() => PlatformEvents.OnSaveLoadFailEvent -= Fail;

    // After a failure the platform first asks whether to try again.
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
