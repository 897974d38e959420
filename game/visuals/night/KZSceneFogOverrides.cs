namespace KZ.Game.Tool;

/// <summary>A table of fog settings by scene, which replace those of the scene when it loads.</summary>
public sealed class KZSceneFogOverrides : Asset
{
    /// <summary>The key of the table among the built-in assets. The game works without one.</summary>
    public const string ResourcePath = "KZSceneFogOverrides";

    public List<Entry> entries = [];

    public sealed record Entry(string sceneName, OpaqueSurfaceFogRendererFeature.OpaqueSurfaceFogSettings settings, bool enabled = true);

    public static void Install()
    {
        Scenes.Loaded -= OnSceneLoaded;
        Scenes.Loaded += OnSceneLoaded;
        OnSceneLoaded(Scenes.Active, LoadMode.Single);
    }

    /// <summary>The first enabled entry for a scene, whose name is not case-sensitive.</summary>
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
