namespace Wire;

/// <summary>How the game loads scenes, for scene changes that the server makes for everybody.</summary>
public interface ILoadingSystem
{
    bool IsLoading { get; }
    bool IsWaitingActivation { get; }
    void ActivateScene();
    bool IsActivated { get; }

    /// <summary>The new scene has been taken over, or nobody wants it any more; the system is free for the next.</summary>
    void CompleteLoad();

    void LoadScene(string key, LoadMode mode);
    float Progression { get; }
    bool IsDone { get; }
}
