using LV.CorePlatform.Utils.Data;

namespace LV.CorePlatform.Utils;

/// <summary>Where saved files lie.</summary>
public static class Storage
{
    static PlatformStorageDatabase? _storageInfomation;

    /// <summary>The folder above all saved files, with its last separator.</summary>
    internal static string Directory { get; set; } = "";

    /// <summary>Fetches the table of files. Without it nothing is restored at the start.</summary>
    public static void StorageSetup(string? databaseLocation = null) =>
        Random.LoadTable(databaseLocation, "Platform/StorageData", ref _storageInfomation);

    /// <summary>The folder of the saved files, with its last separator.</summary>
    public static string StorageNoneDirectory() => Directory + _storageInfomation.Live()?.directory;

    /// <summary>The names of all files that the game keeps; null without the table.</summary>
    public static IReadOnlyList<string>? StorageFiles() => _storageInfomation.Live()?.allFiles;

    internal static void ResetStatics()
    {
        _storageInfomation = null;
        Directory = "";
    }
}
