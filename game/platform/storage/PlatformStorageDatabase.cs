namespace LV.CorePlatform.Utils.Data;

/// <summary>Where saved files lie below the user's folder, and which of them are read at the start.</summary>
public sealed class PlatformStorageDatabase : Asset
{
    public sealed record OculusStorageInfo(string bucketName = "SaveData");
    public sealed record XboxStorageInfo(string containerName = "SaveData");
    public sealed record NintendoStorageInfo(string MountName = "Saves");
    public sealed record NoneStorageInfo(string directory = "Saves/");

    // Only the last is read here.
    public OculusStorageInfo Oculus = new();
    public XboxStorageInfo Xbox = new();
    public NintendoStorageInfo Nintendo = new();
    public NoneStorageInfo None = new();

    public List<string> saveLocalFiles = [];
    public List<string> saveCloudFiles = [];

    /// <summary>Local files, then those for a cloud.</summary>
    public IReadOnlyList<string> allFiles { get; private set; } = [];

    protected override void OnLoaded() => allFiles = [.. saveLocalFiles, .. saveCloudFiles];
}
