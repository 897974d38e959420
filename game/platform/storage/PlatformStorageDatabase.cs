namespace LV.CorePlatform.Utils.Data;

/// <summary>Where saved files lie below the user's folder, and which of them are read at the start.</summary>
public sealed class PlatformStorageDatabase : Asset
{
    public string directory = "Saves/";
    public List<string> saveLocalFiles = [];
    public List<string> saveCloudFiles = [];

    /// <summary>Local files, then those for a cloud.</summary>
    public IReadOnlyList<string> allFiles { get; private set; } = [];

    protected override void OnLoaded() => allFiles = [.. saveLocalFiles, .. saveCloudFiles];
}
