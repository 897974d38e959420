namespace KZ.Core.UI.Options;

/// <summary>Belongs to the page of the volumes. It has no controls yet, and only tells its listeners of a save.</summary>
public sealed class VolumeOptions : Component
{
    public static event Action? OnVolumeSettingsChanged;

    public void Save() => Guard.Raise(OnVolumeSettingsChanged);

    internal static void ResetStatics() => OnVolumeSettingsChanged = null;
}
