namespace Toybox;

/// <summary>A JSON file in the content folder that gives registered scenes further keys: <c>{ "Scenes": { "KEY": "RECIPE" } }</c>.</summary>
/// <remarks>It only names recipes that the program has; it never loads code.</remarks>
public sealed class ContentCatalogue : IRequest
{
    sealed record Stored(Dictionary<string, string?>? Scenes);

    sealed class Listed(Dictionary<string, string?> scenes) : Asset
    {
        public Dictionary<string, string?> Scenes => scenes;
    }

    Dictionary<string, string?> scenes = [];

    ContentCatalogue() { }

    public AssetStatus Status { get; private set; }
    public bool Done => Status != AssetStatus.None;

    /// <summary>Reads a catalogue in the next frame. A path that leads out of the content folder fails.</summary>
    public static ContentCatalogue Load(string path, Action<ContentCatalogue>? completed = null)
    {
        var catalogue = new ContentCatalogue();
        Engine.Post(() =>
        {
            var reason = catalogue.Read(path);
            if (reason is not null) Log.Error($"The catalogue \"{path}\" cannot be used: {reason}");
            catalogue.Status = reason is null ? AssetStatus.Succeeded : AssetStatus.Failed;
            completed?.Invoke(catalogue);
        });
        return catalogue;
    }

    /// <summary>Registers a catalogue in code, at a path without a file. It lists scenes under their own keys.</summary>
    public static void Register(string path, IEnumerable<string> keys) =>
        BuiltIn.Register(path, () => new Listed(keys.ToDictionary(static key => key, static string? (key) => key)));

    /// <summary>The registered scene that a key of the catalogue stands for, or null.</summary>
    public string? SceneOf(string key) => scenes.GetValueOrDefault(key);

    string? Read(string path)
    {
        if (BuiltIn.Get<Listed>(path).Live() is { } listed)
        {
            scenes = listed.Scenes;
            return null;
        }
        try
        {
            var folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(Application.ContentFolder)) + Path.DirectorySeparatorChar;
            var file = Path.GetFullPath(path, folder);
            if (!file.StartsWith(folder, StringComparison.Ordinal)) return "it lies outside the content folder.";
            if (!Json.TryRead<Stored>(File.ReadAllText(file), out var stored) || stored!.Scenes is null) return "it lists no scenes.";
            scenes = stored.Scenes;
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return error.Message;
        }
    }
}
