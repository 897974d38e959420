namespace LV.CorePlatform.Utils.Data;

/// <summary>The folder of the saved files within the user's folder, and the files that are read at the start.</summary>
public sealed class PlatformStorageDatabase : Asset
{
    public sealed record OculusStorageInfo(string bucketName = "SaveData");
    public sealed record XboxStorageInfo(string containerName = "SaveData");
    public sealed record NintendoStorageInfo(string MountName = "Saves");
    public sealed record NoneStorageInfo(string directory = "Saves/");

    // Only None is used. The others are for platforms that this game doesn't run on.
    public OculusStorageInfo Oculus = new();
    public XboxStorageInfo Xbox = new();
    public NintendoStorageInfo Nintendo = new();
    public NoneStorageInfo None = new();

    public List<string> saveLocalFiles = [];
    public List<string> saveCloudFiles = [];

    /// <summary>The local files, then those for a cloud.</summary>
    public IReadOnlyList<string> allFiles { get; private set; } = [];

    protected override void OnLoaded() => allFiles = [.. saveLocalFiles, .. saveCloudFiles];
}
