using KZ.Networking.Router;
using Skein.StateSyncs.Syncs;
using Wire;

namespace Skein.Pooling;

/// <summary>A pooled object that the server moves, synced only while in play. Enabling it returns it to its pool.</summary>
/// <remarks>On a remote client nothing is handed out: there the item is in play for as long as one of its bodies is synced.</remarks>
public abstract class PooledSyncItem : NetworkBehaviour, IPooledItem
{
    bool _Active;
    string _Name = "";
    BlitzBufferTrigger? _blitzBufferTrigger;
    List<PooledObjectSync> syncs = [];

    public event RepoolHandler? OnRepool;

    /// <summary>True between <see cref="OnSpawn"/> and <see cref="Repool"/>.</summary>
    public bool Active => _Active;
    public bool Pooled => !_Active;

    public GameObject GetItemObject() => GameObject;
    public void SetNamePrefix(string prefix) => GameObject.Name = $"{prefix} {_Name}";

    public virtual void OnSpawn() => _Active = true;
    public virtual void PostSpawn() => _blitzBufferTrigger.Live()?.ResumeSync();

    public void Repool()
    {
        _Active = false;
        _blitzBufferTrigger.Live()?.PauseSync();
        OnRepool?.Invoke(this);
    }

    public override bool OnSerialize(NetworkWriter writer, bool initialState) => false;
    public override void OnDeserialize(NetworkReader reader, bool initialState) { }

    protected override void OnAttached()
    {
        _Name = GameObject.Name;
        _blitzBufferTrigger = Get<BlitzBufferTrigger>();
        syncs = GetAllInChildren<PooledObjectSync>(inactive: true);
        foreach (var sync in syncs) sync.HostDecided += FollowHost;
    }

    protected override void OnEnabled()
    {
        _blitzBufferTrigger = Get<BlitzBufferTrigger>();
        Repool();
    }

    void FollowHost()
    {
        if (!syncs.Exists(static sync => sync.Syncing))
        {
            if (_Active) Repool();
            Parking.Park(GameObject);
        }
        else if (!_Active)
        {
            _Active = true;
            // Poses relative to a root that stayed parked far out would lose precision.
            Transform.LocalPosition = Vector3.Zero;
            Parking.Unpark(GameObject);
        }
    }
}
