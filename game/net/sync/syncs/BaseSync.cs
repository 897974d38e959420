using Skein.StateSync.Parameters;
using Skein.StateSync.Routers;
using Skein.StateSync.States;
using Wire;

namespace Skein.StateSync.Syncs;

/// <summary>Plays back on a remote client what a router receives from the host. On the host it does nothing.</summary>
public abstract class BaseSync : Component
{
    protected const int BUFFER_SIZE = 30;

    /// <summary>Lent to a router while the game runs, by the object's <see cref="LazySyncModel"/>.</summary>
    public bool Lazy;

    /// <summary>Played back in physics steps instead of frames.</summary>
    public bool _UpdateOnFixed;

    /// <summary>The local time that is shown now.</summary>
    protected double _SyncClockTime { get; private set; }

    /// <summary>The frame rate as <see cref="FPSLow"/> last measured it.</summary>
    public float FPS { get; private set; }

    /// <summary>On the server: the router that drives this sync.</summary>
    public BaseSyncRouter? _routerFootprint { get; internal set; }

    /// <summary>The router has begun or ceased to sync the object.</summary>
    public virtual void SetSyncing(bool syncing, bool isServer) { }

    /// <summary>Takes a received state; it is copied.</summary>
    public abstract void AddState(BaseState state);

    /// <summary>A state for the router to fill and hand back.</summary>
    public abstract BaseState GetRefState();

    /// <summary>Prepares playback: when the sync is created, and again when its object starts on a client.</summary>
    public abstract void Init();

    /// <summary>Shows the object as it was at <see cref="_SyncClockTime"/>.</summary>
    protected abstract void UpdatePosition();

    /// <summary>Plays back, on a remote client only.</summary>
    public void TryUpdate()
    {
        if (!NetworkServer.active && NetworkClient.active) UpdateRemoteClient();
    }

    /// <summary>Plays back, if this sync belongs to frames. For callers that drive a sync without the manager.</summary>
    public void UpdateImpl()
    {
        if (!_UpdateOnFixed) TryUpdate();
    }

    /// <summary>Plays back, if this sync belongs to physics steps.</summary>
    public void FixedUpdateImpl()
    {
        if (_UpdateOnFixed) TryUpdate();
    }

    public bool FPSLow() => (FPS = 1 / Clock.Delta) < 30;

    public void UpdateRemoteClient()
    {
        _SyncClockTime = Clock.RealNow - SyncParams.SyncClockLag;
        UpdatePosition();
    }

    protected override void OnAttached() => Init();
    protected override void OnEnabled() => SyncManager.AddBaseSync(this);
    protected override void OnDisabled() => SyncManager.RemoveBaseSync(this);
}
