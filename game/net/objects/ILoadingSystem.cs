namespace Wire;

/// <summary>
/// The game's way to load scenes, with a loading screen. <see cref="NetworkManager"/> uses it for networked scene changes.
/// </summary>
public interface ILoadingSystem
{
    bool IsLoading { get; }
    bool IsWaitingActivation { get; }
    void ActivateScene();
    bool IsActivated { get; }

    /// <summary>Whether loading has failed. The old scene stays, and <see cref="CompleteLoad"/> follows.</summary>
    bool HasFailed => false;

    /// <summary>Frees the system for the next load, when the new scene is in use or no longer wanted.</summary>
    void CompleteLoad();

    /// <summary>Whether a scene with this key exists.</summary>
    bool Knows(string key) => Scenes.Known(key);

    void LoadScene(string key, LoadMode mode);
    float Progression { get; }
    bool IsDone { get; }
}
