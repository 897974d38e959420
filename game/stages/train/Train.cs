using KZ.UI.Menu;
using Skein.Pooling;
using Wire;

/// <summary>A pooled train that runs straight through the stage, until a <see cref="TrainDespawnZone"/> takes it back.</summary>
public sealed class Train : PooledSyncItem
{
    /// <summary>Velocity in metres a second.</summary>
    public Vector3 moveAmount;

    /// <summary>Engine sound, from the source on this object. Paused while the game is paused.</summary>
    public AudioSource? trainLoop;

    bool _wasPooled = true;
    Body _CachedRigidbody = null!;

    public override void OnSpawn()
    {
        base.OnSpawn();
        Halt();
        trainLoop = Get<AudioSource>();
    }

    /// <summary>On the server: returns the train to its pool.</summary>
    public void RepoolNow()
    {
        if (!NetworkServer.active) return;
        _wasPooled = true;
        Halt();
        Repool();
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        // Fetched here too, since a remote client never gets <see cref="OnSpawn"/>, but must pause the sound.
        _CachedRigidbody = Get<Body>()!;
        trainLoop = Get<AudioSource>();
    }

    protected override void OnStep()
    {
        if (NetworkServer.active) _CachedRigidbody.MoveTo(_CachedRigidbody.Position + moveAmount * Clock.Step);
    }

    protected override void OnFrame()
    {
        if (Active && _wasPooled) _wasPooled = false;
        else if (trainLoop == null || trainLoop.Playing != PauseManager.IsPaused) return;
        else if (PauseManager.IsPaused) trainLoop.Pause();
        else trainLoop.Unpause();
    }

    void Halt() => (_CachedRigidbody.Velocity, _CachedRigidbody.Kinematic) = (Vector3.Zero, true);
}
