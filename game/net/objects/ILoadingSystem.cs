namespace Wire;

/// <summary>How the game loads scenes, for scene changes that the server makes for everybody.</summary>
public interface ILoadingSystem
{
    bool IsLoading { get; }
    bool IsWaitingActivation { get; }
    void ActivateScene();
    bool IsActivated { get; }

    /// <summary>The load has ended without its scene; the old one stays. <see cref="CompleteLoad"/> follows.</summary>
    bool HasFailed => false;

    /// <summary>The new scene has been taken over, or nobody wants it any more; the system is free for the next.</summary>
    void CompleteLoad();

    /// <summary>Whether there is a scene under a key.</summary>
    bool Knows(string key) => Scenes.Known(key);

    void LoadScene(string key, LoadMode mode);
    float Progression { get; }
    bool IsDone { get; }
}
