using Wire;

namespace KZ.Core.Loading;

/// <summary>Loads the scenes that a server changes to: first without waking them, so that the session can take over.</summary>
sealed class NetworkLoading : ILoadingSystem
{
    SceneLoad? load;

    public bool IsLoading => load is not null;
    public bool IsWaitingActivation => load is { Waiting: true, Activate: false };
    public bool IsActivated => load is { Done: true, Failed: false };
    public bool HasFailed => load is { Failed: true };
    public float Progression => load?.Progress ?? 1;
    public bool IsDone => load is null;

    public void ActivateScene()
    {
        if (load is not null) load.Activate = true;
    }

    public void CompleteLoad()
    {
        load?.Cancel();
        load = null;
    }

    public void LoadScene(string key, LoadMode mode)
    {
        // Nobody waits any more for a scene that was ordered before.
        CompleteLoad();
        load = Scenes.Load(key, mode, activate: false);
    }
}
