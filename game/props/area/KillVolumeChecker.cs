namespace KZ.Game;

/// <summary>A component of an item that reacts when the item falls into a kill volume.</summary>
public interface IKillTriggered
{
    void Kill(KillVolumeEvent report);
}

/// <summary>Report about an item that has touched a kill volume. Each checker reuses one object, so copy what is needed later.</summary>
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

/// <summary>Reports contact with a kill volume to the other components of an item.</summary>
public sealed class KillVolumeChecker : Component
{
    /// <summary>Object whose components get the reports; this object if left empty.</summary>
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
        // A component may destroy the item, and with it the other components.
        foreach (var item in killTriggered)
            if (Exists(item)) item.Kill(_triggerEvent);
    }
}
