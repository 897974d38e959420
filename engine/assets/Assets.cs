using System.Security.Cryptography;
using System.Text;

namespace Toybox;

/// <summary>All assets that are loaded by key: content registers builders, the game requests and releases.</summary>
public static class Assets
{
    static readonly Dictionary<string, AssetEntry> Entries = [];
    static readonly Dictionary<Guid, string> Keys = [];
    static readonly Queue<(AssetRequest Request, AssetEntry? Entry, string Key)> Waiting = new();

    /// <summary>Registers the builder of an asset under its key. A second one for the same key is an error, and the first stays.</summary>
    public static void Register<T>(string key, Func<T> build, params string[] labels) where T : Asset
    {
        if (Entries.TryAdd(key, new AssetEntry(key, build, labels))) AddKey(key);
        else Log.Error($"The asset \"{key}\" is registered twice.");
    }

    /// <summary>Registers a template under its key.</summary>
    public static void Register(string key, Func<GameObject> recipe, params string[] labels) =>
        Register(key, () => new Template(key, recipe), labels);

    /// <summary>Whether a builder is registered.</summary>
    public static bool Known(string key) => Entries.ContainsKey(key);

    /// <summary>The 16 bytes that stand for a key on the wire and in files, the same in every build.</summary>
    public static Guid IdOf(string key) => new(MD5.HashData(Encoding.UTF8.GetBytes(key)));

    /// <summary>The registered key with this id, or null.</summary>
    public static string? KeyOf(Guid id) => Keys.GetValueOrDefault(id);

    /// <summary>All keys with a label, in the order of registration.</summary>
    public static List<string> KeysOf(string label) =>
        [.. Entries.Values.Where(entry => entry.Labels.Contains(label)).Select(static entry => entry.Key)];

    /// <summary>Asks for an asset; it comes in the next frame at the earliest.</summary>
    public static AssetRequest<T> Request<T>(string key) where T : Asset
    {
        var entry = Entries.GetValueOrDefault(key);
        var request = new AssetRequest<T>(entry);
        entry?.AddHolder();
        Waiting.Enqueue((request, entry, key));
        return request;
    }

    /// <summary>The asset of a key, or null when nobody holds it. A scene's recipe takes its needs from here.</summary>
    public static T? Find<T>(string key) where T : Asset => Entries.GetValueOrDefault(key)?.Present as T;

    /// <summary>All assets that are loaded now.</summary>
    public static IEnumerable<Asset> Loaded => Entries.Values.Select(static entry => entry.Present).OfType<Asset>();

    /// <summary>Asks for every asset with a label.</summary>
    public static List<AssetRequest<T>> RequestAll<T>(string label) where T : Asset => KeysOf(label).ConvertAll(Request<T>);

    /// <summary>Loads a template and instantiates it, under a parent or at the top of the active scene.</summary>
    public static InstanceRequest Instantiate(string key, Transform? parent = null) => new(Request<Template>(key), parent);

    /// <summary>Lets references find a key by its id.</summary>
    internal static void AddKey(string key) => Keys[IdOf(key)] = key;

    /// <summary>Completes pending requests. With a window open, slow builders are spread over frames.</summary>
    internal static void Update()
    {
        var began = Clock.SinceStart;
        for (var left = Waiting.Count; left > 0; left--)
        {
            var (request, entry, key) = Waiting.Dequeue();
            if (request.Done) continue;
            request.End(Take(request, entry, key));
            if (!Application.Headless && Clock.SinceStart - began > 0.01) return;
        }
    }

    static Asset? Take(AssetRequest request, AssetEntry? entry, string key)
    {
        if (entry is null)
        {
            Log.Error($"There is no asset \"{key}\".");
            return null;
        }
        try
        {
            var asset = entry.GetOrBuild();
            if (request.Accepts(asset)) return asset;
            Log.Error($"The asset \"{key}\" is a {asset.GetType().Name}, which was not asked for.");
        }
        catch (Exception error)
        {
            Log.Error($"The asset \"{key}\" could not be made. {error}");
        }
        return null;
    }

    internal static void Reset()
    {
        Waiting.Clear();
        Entries.Clear();
        Keys.Clear();
    }
}
