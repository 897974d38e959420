/*
 * Keeps one dictionary of JSON values, read from the user's file at the first access. The Get
 * methods answer from it and give the fallback when a key is missing or holds another kind of
 * value. Set and Delete alter only the memory and mark it as changed; Flush writes the whole
 * dictionary back. The state is static and has no lock, so it must not be used from several
 * threads at once.
 */
using System.Text.Json;

namespace Toybox;

/// <summary>Small settings of this user by key. They are saved when the engine ends, or by <see cref="Flush"/>.</summary>
public static class Preferences
{
    static Dictionary<string, JsonElement>? values;
    /// <summary>
    /// leftAlone is set when reading the file, or copying a broken one, fails; it stops Flush from
    /// overwriting settings that were never loaded.
    /// </summary>
    static bool changed, leftAlone;

    static string FilePath => Path.Combine(Application.UserFolder, "preferences.json");
    static Dictionary<string, JsonElement> Values => values ??= Load();

    public static bool Has(string key) => Values.ContainsKey(key);

    /// <summary>
    /// A stored 2.5 or a number beyond the range of int gives the fallback, not a rounded value.
    /// </summary>
    public static int Get(string key, int fallback) =>
        Values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out var number) ? number : fallback;

    public static float Get(string key, float fallback) =>
        Values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.Number ? value.GetSingle() : fallback;

    public static string Get(string key, string fallback) =>
        Values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString()! : fallback;

    public static void Set(string key, int value) => Put(key, JsonSerializer.SerializeToElement(value));
    /// <summary>
    /// JSON has no number for NaN or infinity and the serializer would throw, so these are stored
    /// as 0.
    /// </summary>
    public static void Set(string key, float value) => Put(key, JsonSerializer.SerializeToElement(float.IsFinite(value) ? value : 0));
    public static void Set(string key, string value) => Put(key, JsonSerializer.SerializeToElement(value));

    /// <summary>
    /// The |= keeps an earlier change marked when the key is not there.
    /// </summary>
    public static void Delete(string key) => changed |= Values.Remove(key);

    /// <summary>Writes changed settings to the disk.</summary>
    public static void Flush()
    {
        if (!changed || leftAlone || values is null) return;
        try
        {
            Files.Replace(FilePath, Json.Write(values, indented: true));
            // Reached only once the write has succeeded; after a failure the mark stays, and the
            // next Flush tries again.
            changed = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The preferences could not be written: {error.Message}");
        }
    }

    static void Put(string key, JsonElement value)
    {
        Values[key] = value;
        changed = true;
    }

    static Dictionary<string, JsonElement> Load()
    {
        if (!File.Exists(FilePath)) return [];
        try
        {
            if (Parse(File.ReadAllText(FilePath)) is { } read) return read;
            Files.KeepBroken(FilePath);
            Log.Warning("The preferences could not be read. A copy is kept; the defaults hold.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            leftAlone = true;
            Log.Warning($"The preferences could not be read or copied, and are left alone: {error.Message}");
        }
        return [];
    }

    static Dictionary<string, JsonElement>? Parse(string text)
    {
        try
        {
            return Json.ReadTree(text).Deserialize<Dictionary<string, JsonElement>>();
        }
        catch (JsonException)
        {
            return null;
        }
    }

    internal static void Reset()
    {
        // Unsaved changes are dropped here; the next access loads the file again.
        values = null;
        changed = leftAlone = false;
    }
}
