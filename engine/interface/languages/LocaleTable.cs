using System.Text.Json;

namespace Toybox;

/// <summary>Entries of one language by key: texts, or the keys of assets.</summary>
public sealed class LocaleTable(string name, Locale locale)
{
    readonly Dictionary<string, string> entries = [];
    readonly Dictionary<string, JsonElement> about = [];

    public string Name => name;
    public Locale Locale => locale;
    public IReadOnlyCollection<string> Keys => entries.Keys;

    /// <summary>Whether a file was missing or unreadable, which a warning has reported.</summary>
    public bool Incomplete { get; private set; }

    public bool Has(string key) => entries.ContainsKey(key);

    /// <summary>The plain entry, or null.</summary>
    public string? Find(string key) => entries.GetValueOrDefault(key);

    /// <summary>Adds or replaces an entry, and updates what is bound to its key.</summary>
    public void Set(string key, string entry)
    {
        if (entries.TryGetValue(key, out var old) && old == entry) return;
        entries[key] = entry;
        Languages.TellEntry(this);
    }

    /// <summary>Metadata about the whole table, by the name of its type; null when there is none.</summary>
    public T? GetMetadata<T>() where T : class
    {
        if (!about.TryGetValue(typeof(T).Name, out var value)) return null;
        return Json.TryRead<T>(value.GetRawText(), out var read, anyCase: true) ? read : null;
    }

    /// <summary>Reads the language's file in a folder and in each of its topics, which are the folders directly below it.</summary>
    internal void Read(string folder)
    {
        string[] topics = Directory.Exists(folder) ? Directory.GetDirectories(folder) : [];
        var files = topics.Order(StringComparer.Ordinal).Prepend(folder).Select(topic => Path.Combine(topic, locale.Code + ".json"))
            .Where(File.Exists).ToList();
        if (files.Count == 0) Lack($"There is no table \"{name}\" for {locale.Code}; its keys are shown.");
        else if (files.Count < topics.Length) Lack($"The table \"{name}\" for {locale.Code} lacks a topic; its keys are shown.");
        files.ForEach(ReadFile);
    }

    void Lack(string warning)
    {
        Incomplete = true;
        Log.Warning(warning);
    }

    // Names that begin with "@" hold metadata.
    void ReadFile(string path)
    {
        try
        {
            using var file = JsonDocument.Parse(File.ReadAllBytes(path));
            foreach (var entry in file.RootElement.EnumerateObject())
            {
                if (entry.Name.StartsWith('@')) about[entry.Name[1..]] = entry.Value.Clone();
                else entries[entry.Name] = entry.Value.GetString() ?? "";
            }
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            var file = Path.GetRelativePath(Application.ContentFolder, path);
            Lack($"The table \"{file}\" could not be read; its keys are shown. {error.Message}");
        }
    }
}
