using KZ.Data.Loading;
using Wire;

namespace KZ.Core.Loading;

/// <summary>Loads stages for a session. A stage is activated in a second step, at a time that the session chooses.</summary>
sealed class NetworkLoading(SceneLoader sceneLoader) : ILoadingSystem
{
    SceneLoadTask? _loadingLevel;

    public bool IsLoading => _loadingLevel is not null;
    public bool IsWaitingActivation => _loadingLevel is { NeedsActivated: true };
    public bool IsActivated => _loadingLevel is { Activated: true };
    public bool HasFailed => _loadingLevel is { Status: AssetStatus.Failed };
    public float Progression => _loadingLevel?.PercentComplete ?? 0;
    public bool IsDone => _loadingLevel is null;

    public bool Knows(string sceneName) => KZCustomMaps.Find(sceneName) is not null || StageList.FindKey(sceneName) is not null;

    public void ActivateScene() => _loadingLevel?.ActivateScene();

    /// <summary>Ends the load. A stage that has not been activated by now must never be.</summary>
    public void CompleteLoad()
    {
        if (_loadingLevel is { Activated: false }) _loadingLevel.Release();
        _loadingLevel = null;
    }

    public void LoadScene(string sceneName, LoadMode mode)
    {
        if (_loadingLevel is { IsDone: false } && sceneLoader.CurrentKey.Equals(sceneName, StringComparison.OrdinalIgnoreCase))
        {
            DebugLogger.LogI("[SCENELOAD] NetworkLoading: Already loading | Key: {0}", sceneName);
            return;
        }
        CompleteLoad();
        _loadingLevel = sceneLoader.LoadScene(sceneName, mode, activateOnLoad: false);
    }
}
