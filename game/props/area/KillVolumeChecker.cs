namespace KZ.Game;

/// <summary>An item that must learn that it has fallen into a kill volume.</summary>
public interface IKillTriggered
{
    void Kill(KillVolumeEvent report);
}

/// <summary>What an item touched. One record a checker, used again for each report: copy what is needed later.</summary>
public sealed class KillVolumeEvent
{
    public bool Used;
    public KillVolumeChecker Checker = null!;
    public KillVolume? Volume;
    public Collider Collider = null!;
    public bool IsFalling, IsDespawn;

    public void Reset(KillVolume? volume, Collider collider, bool isFalling, bool isDespawn)
    {
        Used = false;
        Volume = volume;
        Collider = collider;
        IsFalling = isFalling;
        IsDespawn = isDespawn;
    }
}

/// <summary>Tells an item's components when it touches a kill volume.</summary>
public sealed class KillVolumeChecker : Component
{
    /// <summary>The object whose components get the reports, when it is not this object.</summary>
    public GameObject? _scanObject;

    readonly KillVolumeEvent _triggerEvent = new();
    int killVolumeLayer;
    List<IKillTriggered> killTriggered = [];

    public bool HasTriggers => killTriggered.Count > 0;

    protected override void OnStarted()
    {
        killVolumeLayer = Layers.Find("Kill Volume");
        killTriggered = (_scanObject != null ? _scanObject : GameObject).GetAll<IKillTriggered>();
        _triggerEvent.Checker = this;
    }

    protected override void OnTriggerEntered(Collider other)
    {
        if (!Enabled || other == null || other.GameObject.Layer != killVolumeLayer || !HasTriggers) return;
        switch (other.GameObject.Tag)
        {
            case "Helper (Falling Kill Volume)":
                _triggerEvent.Reset(null, other, isFalling: true, isDespawn: false);
                break;
            case "Helper (Kill Volume)":
                var volume = other.Get<KillVolume>();
                _triggerEvent.Reset(volume, other, isFalling: false, isDespawn: volume is { Despawn: true });
                break;
            case "Helper (Despawn Volume)":
                _triggerEvent.Reset(null, other, isFalling: false, isDespawn: true);
                break;
            default:
                return;
        }
        TriggerEvents();
    }

    void TriggerEvents()
    {
        // A responder may destroy the item, and the others with it.
        foreach (var item in killTriggered)
            if (Exists(item)) item.Kill(_triggerEvent);
    }
}
