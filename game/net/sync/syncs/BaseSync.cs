using Skein.StateSync.Parameters;
using Skein.StateSync.Routers;
using Skein.StateSync.States;
using Wire;

namespace Skein.StateSync.Syncs;

/// <summary>
/// The local half of state synchronisation: plays back on a remote client the states that a <see cref="BaseSyncRouter"/> receives.
/// </summary>
public abstract class BaseSync : Component
{
    protected const int BUFFER_SIZE = 30;

    /// <summary>Whether the object's <see cref="LazySyncModel"/> pairs this sync with a router while the game runs.</summary>
    public bool Lazy;

    /// <summary>Whether states are played back in physics steps instead of frames.</summary>
    public bool _UpdateOnFixed;

    /// <summary>The time of the states that are shown now, behind the local clock by the interpolation delay.</summary>
    protected double _SyncClockTime { get; private set; }

    /// <summary>The frame rate at the last call of <see cref="FPSLow"/>.</summary>
    public float FPS { get; private set; }

    /// <summary>On the server: the paired router.</summary>
    public BaseSyncRouter? _routerFootprint { get; internal set; }

    /// <summary>Called when the router starts or stops syncing the object.</summary>
    public virtual void SetSyncing(bool syncing, bool isServer) { }

    /// <summary>Adds a received state to the buffer, as a copy.</summary>
    public abstract void AddState(BaseState state);

    /// <summary>A state for the router to fill in and pass to <see cref="AddState"/>.</summary>
    public abstract BaseState GetRefState();

    /// <summary>Prepares playback: when the sync is created, and again when its object starts on a client.</summary>
    public abstract void Init();

    /// <summary>Shows the object as it was at <see cref="_SyncClockTime"/>.</summary>
    protected abstract void UpdatePosition();

    /// <summary>Plays back the received states, on a remote client only.</summary>
    public void TryUpdate()
    {
        if (!NetworkServer.active && NetworkClient.active) UpdateRemoteClient();
    }

    /// <summary>Plays back in a frame, for callers that update a sync without the manager.</summary>
    public void UpdateImpl()
    {
        if (!_UpdateOnFixed) TryUpdate();
    }

    /// <summary>Plays back in a physics step.</summary>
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
