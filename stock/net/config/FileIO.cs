using KZ.Core;

namespace Skein.Utils;

/// <summary>Loads configuration texts by key: the user's copy, or else the built-in text, of which a copy is saved at first use.</summary>
public static class FileIO
{
    public static string GetPersistentPathFromKey(string key) => $"{KZRutasDatos.CarpetaEscribible}/Config/{key}/config.json";

    public static string GetResourcePathFromKey(string key) => $"Config/{key}/config";

    /// <summary>The text of a configuration; empty, with an error line, when there is none.</summary>
    public static string LoadConfigStringFromFileWithKey(string key)
    {
        if (LoadStringFromPersistentDataPath(key, out var text)) return text;
        if (LoadStringFromResources(key, out text)) SaveStringToFile(text, key);
        else ReportMissing(key);
        return text;
    }

    /// <summary>The user's copy, or else the built-in text whose path is the key. No copy is saved.</summary>
    public static string LoadStringFromNonConfigFileWithKey(string key)
    {
        if (!LoadStringFromPersistentDataPath(key, out var text) && !LoadTextFileFromPath(key, out text)) ReportMissing(key);
        return text;
    }

    /// <summary>The built-in text at a path; empty, with an error line, when there is none.</summary>
    public static string LoadStringFromFileAtPath(string path)
    {
        if (!LoadTextFileFromPath(path, out var text)) Log.Error($"[FileIO] Could not load file at {path}");
        return text;
    }

    /// <summary>Reads the built-in configuration of a key.</summary>
    public static bool LoadStringFromResources(string key, out string text)
    {
        var path = GetResourcePathFromKey(key);
        Log.Info($"resource path: {path}");
        return LoadTextFileFromPath(path, out text);
    }

    /// <summary>Reads the built-in text at a path.</summary>
    public static bool LoadTextFileFromPath(string path, out string text)
    {
        var asset = BuiltIn.Get<TextAsset>(path);
        text = asset != null ? asset.Text : "";
        if (asset == null) Log.Error($"Failed to load file from path: {path}");
        return asset != null;
    }

    /// <summary>Reads the user's copy, if there is one.</summary>
    public static bool LoadStringFromPersistentDataPath(string key, out string text)
    {
        var path = GetPersistentPathFromKey(key);
        text = "";
        if (!File.Exists(path))
        {
            Log.Info("[FileIO] File Not Exist error: " + path);
            return false;
        }
        try
        {
            text = File.ReadAllText(path);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Info($"Exception reading file at {path}: {error}");
            return false;
        }
    }

    /// <inheritdoc cref="SaveStringToFile"/>
    public static void SaveStringToDataPath(string text, string key) => SaveStringToFile(text, key);

    /// <summary>Replaces the user's copy.</summary>
    public static void SaveStringToFile(string text, string key)
    {
        var path = GetPersistentPathFromKey(key);
        try
        {
            Files.Replace(path, text);
            Log.Info($"saved to {path}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Info($"Exception writing file at {path}: {error.Message}");
        }
    }

    static void ReportMissing(string key) =>
        Log.Error($"[FileIO] Could not load {key} from Resources, please create a default file at {GetResourcePathFromKey(key)}");
}
