using Audio;

namespace KZ.Core.Loading;

/// <summary>Knows what belongs to the present stage.</summary>
public sealed class SceneLoader : Component
{
    /// <summary>Another stage's data is the present one.</summary>
    public static event Action? OnSceneDataLoaded;

    public string CurrentScene { get; private set; } = "";

    public SceneAudioConfig? SceneAudioConfig { get; private set; }

    public Networking.Utils.Spawn.SpawnPatternCarrier? SpawnPattern => null;

    /// <summary>Whether a key, in any case, names a stage or an extra map to play on.</summary>
    public static bool IsStage(string? key) => KZCustomMaps.Find(key) is not null || StageList.Spelling(key) is not (null or "Menu");

    protected override void OnAttached() => Wire.NetworkManager.LoadSystem = new NetworkLoading();

    /// <summary>A stage is there, with what it sounds like.</summary>
    public void SetScene(string scene, SceneAudioConfig? audio)
    {
        CurrentScene = scene.ToLowerInvariant();
        SceneAudioConfig = audio;
        Guard.Raise(OnSceneDataLoaded);
    }

    internal static void ResetStatics() => OnSceneDataLoaded = null;
}
