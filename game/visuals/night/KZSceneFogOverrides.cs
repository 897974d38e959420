namespace KZ.Game.Tool;

/// <summary>A table of fog settings that replace those of a scene when it loads.</summary>
public sealed class KZSceneFogOverrides : Asset
{
    /// <summary>Where it is looked for among the built-in assets; the game needs none.</summary>
    public const string ResourcePath = "KZSceneFogOverrides";

    public List<Entry> entries = [];

    public sealed record Entry(string sceneName, OpaqueSurfaceFogRendererFeature.OpaqueSurfaceFogSettings settings, bool enabled = true);

    public static void Install()
    {
        Scenes.Loaded -= OnSceneLoaded;
        Scenes.Loaded += OnSceneLoaded;
        OnSceneLoaded(Scenes.Active, LoadMode.Single);
    }

    /// <summary>The first enabled entry for a scene, in any case of letters.</summary>
    public Entry? Find(string sceneName) =>
        entries.Find(entry => entry.enabled && string.Equals(entry.sceneName, sceneName, StringComparison.OrdinalIgnoreCase));

    static void OnSceneLoaded(Scene scene, LoadMode mode)
    {
        if (BuiltIn.Get<KZSceneFogOverrides>(ResourcePath).Live()?.Find(scene.Name) is not { } entry) return;
        List<OpaqueSurfaceFogSceneSettings> fogs = [];
        Toybox.Find.All(scene, fogs, inactive: true);
        foreach (var fog in fogs)
        {
            fog.settings = entry.settings;
            fog.UpdateSettings();
        }
    }
}
