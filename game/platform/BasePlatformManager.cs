using LV.CorePlatform.Utils;

namespace LV.CorePlatform;

/// <summary>
/// The facade for everything that the platform offers: users, saved files, dialogs, lobbies, achievements. This file has what every
/// platform needs, the others have the defaults of a machine without platform services.
/// </summary>
public abstract partial class BasePlatformManager : Component
{
    /// <summary>Set when a manager has initialised its services, so that a second one doesn't.</summary>
    protected static bool _InitializedPlatformAPI;

    static bool initialized;

    readonly Lock _lockSend = new();
    readonly List<string> _blockers = [];
    List<Action> _CallNextUpdate = [], _CallThisUpdate = [];
    Action? _blockerFreeCall;

    // Disabled until the start-up has set everything up. Queued actions wait until then.
    protected BasePlatformManager() => Enabled = false;

    /// <summary>The running manager; null before the start-up has made it.</summary>
    public static BasePlatformManager Instance { get; private set; } = null!;

    /// <summary>Whether the manager has finished its set-up.</summary>
    public static bool Initialized
    {
        get => initialized;
        set
        {
            initialized = value;
            if (value) PlatformEvents.PlatformInitialized();
        }
    }

    /// <summary>Whether the game has been started.</summary>
    public static bool GameSetup { get; private set; }

    /// <summary>Whether the game runs on a screen and not in a headset.</summary>
    public static bool IsRunning2D { get; set; } = true;

    /// <summary>Runs just before the game counts as started.</summary>
    public event Action? OnPreGameStart;

    public PlatformKeys Key => GetKey();

    /// <summary>Whether a blocker still holds back the start-up.</summary>
    public bool IsLoadBlocked => _blockers.Count > 0;

    /// <summary>Queues an action for the main thread, from any thread. It runs in a later frame, never inside this call.</summary>
    public void AddToNextUpdate(Action doThisNextUpdate)
    {
        lock (_lockSend) _CallNextUpdate.Add(doThisNextUpdate);
    }

    /// <summary>Holds back the start-up until <see cref="RemoveBlocker"/> is called with the same key.</summary>
    public void AddBlocker(string key)
    {
        if (!_blockers.Contains(key)) _blockers.Add(key);
        _blockerFreeCall = null;
    }

    public void RemoveBlocker(string key)
    {
        _blockers.Remove(key);
        if (IsLoadBlocked) return;
        _blockerFreeCall = PlatformEvents.PlatformLoadUnblocked;
        AddToNextUpdate(RecheckBlockComplete);
    }

    /// <summary>Ends the start-up and begins the game. Does nothing when the game has already begun.</summary>
    public static void StartGame()
    {
        if (GameSetup) return;
        GameSetup = true;
        if (Instance == null) return;
        Instance.OnPreGameStart?.Invoke();
        PlatformEvents.GameSetup();
    }

    public static void StopGame() => GameSetup = false;

    /// <summary>Unregisters this manager as the running one.</summary>
    public virtual void Shutdown()
    {
        if (Instance != this) return;
        Instance = null!;
        Initialized = false;
        Debug.LogWarning("[CorePlatform] Shutdown");
    }

    /// <summary>Called once a frame, before the queued actions.</summary>
    protected virtual void PlatformUpdate() { }

    protected override void OnAttached()
    {
        if (Instance == null) Instance = this;
        else Debug.LogError("[CorePlatform] CorePlatform Has Aready Been Set!!!");
    }

    protected override void OnFrame()
    {
        PlatformUpdate();
        lock (_lockSend) (_CallNextUpdate, _CallThisUpdate) = (_CallThisUpdate, _CallNextUpdate);
        foreach (var action in _CallThisUpdate)
        {
            try
            {
                action();
            }
            catch (Exception error)
            {
                Debug.LogError("[BASE] Next Update Exception | Message: {0} | Site: {1} | Stack: {2}", error.Message, error.TargetSite, error.StackTrace);
            }
        }
        _CallThisUpdate.Clear();
    }

    // Shuts down no earlier than this: objects that are destroyed before may still store something.
    protected override void OnDestroyed() => Shutdown();

    void RecheckBlockComplete()
    {
        var free = _blockerFreeCall;
        _blockerFreeCall = null;
        if (!IsLoadBlocked) free?.Invoke();
    }

    internal static void ResetStatics()
    {
        Instance = null!;
        initialized = GameSetup = _InitializedPlatformAPI = false;
        IsRunning2D = true;
    }
}
