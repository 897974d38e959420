namespace LV.CorePlatform.Utils;

/// <summary>Access of the platform services to the game: its data by key, and its dialog screen.</summary>
public static class Random
{
    static string _gameBaseUIObject = "";

    /// <summary>The type of a component to add as the dialog screen, in place of the template.</summary>
    public static Type? _gameBaseUIScript { get; set; }

    /// <summary>
    /// The loader of the game's data by key, which returns null, with an error line, for an unknown one. The start-up sets it first of all.
    /// </summary>
    public static Func<string, object?>? LoadData { get; set; }

    /// <summary>Sets the key of the template of the game's dialog screen.</summary>
    public static void SetGameBasedUI(string asset) => _gameBaseUIObject = asset;

    /// <summary>
    /// Creates the game's dialog screen below an object or, when there is none, adds a plain dialog window to the object itself.
    /// </summary>
    public static PlatformSystemMessenger CreateGameBasedUI(GameObject on)
    {
        if (_gameBaseUIScript is { } script)
        {
            if (on.Add(script).Live() is PlatformSystemMessenger added) return added;
            Debug.LogError("[PlatformUtil] Dialog Setup Failed: Converting to PlatformSystemMessenger | Made: {0}", script);
        }
        else if (_gameBaseUIObject == "")
        {
            Debug.LogError("[PlatformUtil] Dialog Setup Failed: No component or object found | Script: {0} | Object: {1}", "", "");
        }
        else if (LoadData?.Invoke(_gameBaseUIObject) is not Template template)
        {
            Debug.LogError("[PlatformUtil] Dialog Setup Failed: Couldn't find object | Load: {0}", _gameBaseUIObject);
        }
        else
        {
            var screen = template.Instantiate(parent: on.Transform);
            if (screen != null && screen.Get<PlatformSystemMessenger>() is { } messenger) return messenger;
            Debug.LogError("[PlatformUtil] Dialog Setup Failed: Couldn't find PlatformSystemMessenger | On: {0}", _gameBaseUIObject);
        }
        Debug.LogError("[PlatformUtil] Dialog Setup Failed: Using GUI fallback | Made: {0}", nameof(GUISystemMessages));
        return on.Add<GUISystemMessages>();
    }

    /// <summary>Returns whether a user is signed in. If not, signs the user of a controller in again.</summary>
    public static bool LogMainUserIn(int target)
    {
        var manager = BasePlatformManager.Instance;
        if (manager.MainUserID >= 0) return true;
        Debug.LogInfo("[PlatformUtil] LogMainUserIn: Not logged in forcing relog on 0");
        manager.UserLeave(target);
        return manager.UserJoined(target);
    }

    /// <summary>Loads a table by its key. Without a loader the old one stays.</summary>
    internal static void LoadTable<T>(string? location, string defaultKey, ref T? table) where T : Asset
    {
        if (LoadData is not null) table = LoadData(string.IsNullOrEmpty(location) ? defaultKey : location) as T;
    }

    internal static void ResetStatics()
    {
        LoadData = null;
        _gameBaseUIScript = null;
        _gameBaseUIObject = "";
    }
}
