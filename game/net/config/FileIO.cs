using KZ.Core;

namespace Skein.Utils;

/// <summary>Configuration texts by key: the user's own copy, or the built-in text, from which the copy is made at first use.</summary>
public static class FileIO
{
    public static string GetPersistentPathFromKey(string key) => $"{KZRutasDatos.CarpetaEscribible}/Config/{key}/config.json";

    public static string GetResourcePathFromKey(string key) => $"Config/{key}/config";

    /// <summary>The text of a configuration; empty, with an error line, when there is none.</summary>
    public static string LoadConfigStringFromFileWithKey(string key)
    {
        if (LoadStringFromPersistentDataPath(key, out var text)) return text;
        var path = GetResourcePathFromKey(key);
        if (BuiltIn.Get<TextAsset>(path) is { } builtIn)
        {
            SaveStringToFile(builtIn.Text, key);
            return builtIn.Text;
        }
        Log.Error($"[FileIO] Could not load {key} from Resources, please create a default file at {path}");
        return "";
    }

    /// <summary>Reads the user's copy, if there is one.</summary>
    public static bool LoadStringFromPersistentDataPath(string key, out string text)
    {
        var path = GetPersistentPathFromKey(key);
        text = "";
        if (!File.Exists(path)) return false;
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
}
