using LV.CorePlatform.Utils.Data;

namespace LV.CorePlatform.Utils;

/// <summary>The location of the saved files.</summary>
public static class Storage
{
    static PlatformStorageDatabase? _storageInfomation;

    /// <summary>The folder above all saved files, with its last separator.</summary>
    internal static string Directory { get; set; } = "";

    /// <summary>
    /// Sets the root to the user's folder, and loads the table of files. Without that table nothing is restored at the start.
    /// </summary>
    public static void StorageSetup(string? databaseLocation = null)
    {
        if (Random.LoadData is null) return;
        Random.LoadTable(databaseLocation, "Platform/StorageData", ref _storageInfomation);
        Log.Info($"[STORAGE] Using Application Data Path: {Application.UserFolder}");
        Directory = KZ.Core.KZRutasDatos.CarpetaEscribible + "/";
        Log.Info($"[STORAGE] Setup Platform Path. Path {Directory}");
    }

    /// <summary>The folder of the saved files, with its last separator.</summary>
    public static string StorageNoneDirectory() => Directory + _storageInfomation.Live()?.None.directory;

    /// <summary>The default folder of the saved files, for code that runs before the platform exists.</summary>
    public static string UsualDirectory => $"{KZ.Core.KZRutasDatos.CarpetaEscribible}/{new PlatformStorageDatabase.NoneStorageInfo().directory}";

    /// <summary>The names of all files that the game keeps; null without the table.</summary>
    public static IReadOnlyList<string>? StorageFiles() => _storageInfomation.Live()?.allFiles;

    internal static void ResetStatics()
    {
        _storageInfomation = null;
        Directory = "";
    }
}
