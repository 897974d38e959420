using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using LV.CorePlatform;

namespace KZ.Data;

/// <summary>The players' settings: one tree of JSON, addressed by paths such as <c>@"Audio\masterVolume"</c>.</summary>
/// <remarks>
/// Write paths as verbatim strings: without the @, some hold a bell or a tab. The tree exists after <see cref="OnLoadComplete"/>.
/// </remarks>
public static class PrefManager
{
    const int TARGET_VERSION = 1;
    const string SAVE_FILE = "Settings.txt";

    static JsonObject? _prefs;

    /// <summary>Raised after every load of the saved files.</summary>
    public static event Action? OnLoadComplete;

    public static bool Initialised => _prefs is not null;

    /// <summary>Whether something has been written since the last load or save.</summary>
    public static bool Dirty { get; private set; }

    /// <summary>Reads the settings from the loaded file, unless there are unsaved changes.</summary>
    public static void LoadData()
    {
        if (!Dirty)
        {
            BasePlatformManager.Instance.Load(SAVE_FILE, out byte[]? bytes);
            _prefs = Parse(bytes);
            Upgrade();
        }
        SafeCall.Raise(OnLoadComplete);
    }

    /// <summary>Stores changed settings in memory; <see cref="BasePlatformManager.SendSavedData"/> writes them to the disk.</summary>
    public static void SaveData()
    {
        if (Dirty && BasePlatformManager.Instance != null && BasePlatformManager.Instance.Save(SAVE_FILE, _prefs!.ToString())) Dirty = false;
    }

    /// <summary>The integer at a path; the fallback when there is none.</summary>
    public static int Read(string tag, int fallback) =>
        Value(tag, JsonValueKind.Number) is { } value && value.TryGetValue(out int number) ? number : fallback;

    /// <summary>The number at a path; the fallback when there is none or it is out of range.</summary>
    public static float Read(string tag, float fallback) =>
        Value(tag, JsonValueKind.Number) is { } value && value.TryGetValue(out float number) && float.IsFinite(number) ? number : fallback;

    public static bool Read(string tag, bool fallback) =>
        (Value(tag, JsonValueKind.True) ?? Value(tag, JsonValueKind.False)) is { } value ? value.GetValue<bool>() : fallback;

    public static string Read(string tag, string fallback)
    {
        if (GetLevel(tag, create: false, out _) is null) return fallback;
        var text = Value(tag, JsonValueKind.String)?.GetValue<string>() ?? fallback;
        Log.Info("READING: " + text);
        return text;
    }

    /// <summary>The object at a path, or null. Write it back after a change, which is not noticed otherwise.</summary>
    public static JsonObject? Read(string tag) => GetLevel(tag, create: false, out var name)?[name] as JsonObject;

    public static bool Write(string tag, int value) => Put(tag, JsonSerializer.SerializeToElement(value));
    public static bool Write(string tag, bool value) => Put(tag, JsonSerializer.SerializeToElement(value));

    /// <summary>Writes a text. Texts are logged when written and when read, so keep secrets elsewhere.</summary>
    public static bool Write(string tag, string value)
    {
        Log.Info("WRITING: " + value);
        return Put(tag, JsonSerializer.SerializeToElement(value));
    }

    /// <summary>Writes a number. Infinity and NaN are refused.</summary>
    public static bool Write(string tag, float value) => float.IsFinite(value) && Put(tag, JsonSerializer.SerializeToElement(value));

    /// <summary>Writes a copy of an object. Infinity and NaN inside it are refused.</summary>
    public static bool Write(string tag, JsonObject value)
    {
        try
        {
            return Put(tag, JsonSerializer.SerializeToElement(value));
        }
        catch (ArgumentException)
        {
            return false;
        }
    }

    public static bool HasKey(string tag) => GetLevel(tag, create: false, out var name)?.ContainsKey(name) ?? false;

    public static void DeleteKey(string tag)
    {
        if (GetLevel(tag, create: false, out var name)?.Remove(name) == true) Dirty = true;
    }

    public static void ClearData() => _prefs?.Clear();

    // Stores values as parsed JSON, as they would be after a restart: a parsed number converts to every numeric type that can hold it.
    static bool Put(string tag, JsonElement value)
    {
        if (GetLevel(tag, create: true, out var name) is not { } level) return false;
        level[name] = value.ValueKind == JsonValueKind.Object ? JsonObject.Create(value) : JsonValue.Create(value);
        Dirty = true;
        return true;
    }

    static JsonValue? Value(string tag, JsonValueKind kind) =>
        GetLevel(tag, create: false, out var name)?[name] is JsonValue value && value.GetValueKind() == kind ? value : null;

    /// <summary>The JSON object that holds the last name of a path, or null.</summary>
    static JsonObject? GetLevel(string tag, bool create, out string name)
    {
        name = tag;
        if (_prefs is null)
        {
            LogLV.LogFormatW("[PrefManager] Not loaded yet!");
            return null;
        }
        var level = _prefs;
        while (name.IndexOf('\\') is > 0 and var end)
        {
            var next = level[name[..end]] as JsonObject;
            if (next is null && !create) return null;
            // A plain value where the path needs an object is damaged data, and is replaced.
            if (next is null) level[name[..end]] = next = [];
            level = next;
            name = name[(end + 1)..];
        }
        return level;
    }

    static JsonObject Parse(byte[]? bytes)
    {
        if (bytes is null) return [];
        try
        {
            if (Json.ReadTree(Decode(bytes)) is JsonObject tree) return tree;
        }
        catch (JsonException)
        {
        }
        Log.Error(BasePlatformManager.Instance.KeepBroken(SAVE_FILE)
            ? "The settings could not be read. A copy is kept beside them; the defaults hold."
            : "The settings could not be read or copied. They are left alone; the defaults hold, and changes are not saved.");
        return [];
    }

    // Players edit this file too, and their editors save it as UTF-8 or with a byte-order mark.
    static string Decode(byte[] bytes)
    {
        using var reader = new StreamReader(new MemoryStream(bytes), bytes is [_, not 0, ..] ? Encoding.UTF8 : Encoding.Unicode);
        return reader.ReadToEnd();
    }

    static void Upgrade()
    {
        var version = Read("PrefsVersion", 0);
        if (version == 0)
        {
            Write(@"Voip\Mute", 0);
            Write("PrefsVersion", TARGET_VERSION);
        }
        else if (version != TARGET_VERSION)
        {
            var newer = version > TARGET_VERSION;
            LogLV.Log(newer ? "prefs data current version is larger than target version" : "prefs data not upgraded to target version",
                LogLV.LogType.LogInfo);
        }
    }

    internal static void ResetStatics()
    {
        _prefs = null;
        Dirty = false;
        OnLoadComplete = null;
    }
}
