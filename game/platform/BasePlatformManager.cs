using LV.CorePlatform.Utils;

namespace LV.CorePlatform;

/// <summary>
/// The one door to the platform: users, saved files, dialogs, lobbies, achievements. This half holds what every platform needs;
/// the other one answers for a machine without any services.
/// </summary>
public abstract partial class BasePlatformManager : Component
{
    /// <summary>A manager has set its parts up; a second one must not.</summary>
    protected static bool _InitializedPlatformAPI;

    static bool initialized;

    readonly Lock _lockSend = new();
    readonly List<string> _blockers = [];
    List<Action> _CallNextUpdate = [], _CallThisUpdate = [];
    Action? _blockerFreeCall;

    // Whoever has set everything up switches the manager on; until then its queue waits.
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

    /// <summary>Whether the game runs flat on a screen.</summary>
    public static bool IsRunning2D { get; set; } = true;

    /// <summary>Runs just before the game counts as started.</summary>
    public event Action? OnPreGameStart;

    public PlatformKeys Key => GetKey();

    /// <summary>Whether anything still holds back the start-up.</summary>
    public bool IsLoadBlocked => _blockers.Count > 0;

    /// <summary>Hands an action to the main thread, from any thread. It runs in a later frame, never inside this call.</summary>
    public void AddToNextUpdate(Action doThisNextUpdate)
    {
        lock (_lockSend) _CallNextUpdate.Add(doThisNextUpdate);
    }

    /// <summary>Holds back the start-up until the key is removed again.</summary>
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

    /// <summary>The start-up is over: the game begins. Does nothing a second time.</summary>
    public static void StartGame()
    {
        if (GameSetup) return;
        GameSetup = true;
        if (Instance == null) return;
        Instance.OnPreGameStart?.Invoke();
        PlatformEvents.GameSetup();
    }

    public static void StopGame() => GameSetup = false;

    /// <summary>Ends this manager's time as the running one.</summary>
    public virtual void Shutdown()
    {
        if (Instance != this) return;
        Instance = null!;
        Initialized = false;
        Log.Warning("[CorePlatform] Shutdown");
    }

    /// <summary>Once a frame, before the queued actions.</summary>
    protected virtual void PlatformUpdate() { }

    protected override void OnAttached()
    {
        if (Instance == null) Instance = this;
        else Log.Error("[CorePlatform] CorePlatform Has Aready Been Set!!!");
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

    // Not earlier: whoever ends before this manager may still have something to store.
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
