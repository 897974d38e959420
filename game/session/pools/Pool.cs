namespace Skein.Pooling;

/// <summary>
/// An object pool: creates objects in advance, keeps the free ones parked far outside the stage, and hands them out in turn.
/// </summary>
public class Pool : Component
{
    /// <summary>The position of free items.</summary>
    public static Vector3 DEAD_ZONE => new(999_999);

    /// <summary>The template from which <see cref="Add"/> creates entries.</summary>
    public Template? ItemTemplate;

    /// <summary>All objects of the pool, each with an <see cref="IPooledItem"/> on its root. The stage's recipe fills the list.</summary>
    public readonly List<GameObject> _Pool = [];

    readonly Queue<IPooledItem> _InactiveItems = [];
    bool _warnedEmpty;

    public int PoolCount => _Pool.Count;
    public int FreeItems => _InactiveItems.Count;

    /// <summary>The next free item, or null. Place it where it is needed, then call its <see cref="IPooledItem.PostSpawn"/>.</summary>
    public IPooledItem? GetNext()
    {
        while (_InactiveItems.TryDequeue(out var item))
        {
            if (!Exists(item)) continue;
            _warnedEmpty = false;
            var thing = item.GetItemObject();
            Parking.Unpark(thing);
            foreach (var part in thing.GetAllInChildren<IPooledItem>()) part.OnSpawn();
            return item;
        }
        if (!_warnedEmpty) LogLV.LogFormatW("[Skein | Pooling] {0} Pool out of pooled objects, cannot spawn new one", Name);
        _warnedEmpty = true;
        return null;
    }

    /// <summary>Creates one more entry from the template. Call it while the stage is being built.</summary>
    public void Add()
    {
        if (ItemTemplate.Live()?.Instantiate(Vector3.Zero, parent: Transform, local: true) is not { } entry) return;
        if (entry.Get<IPooledItem>() is not null)
        {
            _Pool.Add(entry);
            return;
        }
        LogLV.LogFormatE("[Skein | Pooling] The template {0} of {1} has no pooled item", ItemTemplate!.Name, Name);
        entry.Destroy();
    }

    /// <summary>Destroys the last entry. Call it while the stage is being built.</summary>
    public void Remove()
    {
        if (_Pool.Count == 0) return;
        _Pool[^1].Destroy();
        _Pool.RemoveAt(_Pool.Count - 1);
    }

    /// <summary>Removes the entries whose objects have been destroyed.</summary>
    public void EnsurePoolParity() => _Pool.RemoveAll(static entry => entry == null);

    protected override void OnCreated()
    {
        foreach (var entry in _Pool)
        {
            if (entry.Live()?.Get<IPooledItem>() is not { } item) continue;
            item.OnRepool += TakeBack;
            if (item.Pooled) TakeBack(item);
        }
    }

    protected override void OnDestroyed()
    {
        foreach (var entry in _Pool)
            if (entry.Live()?.Get<IPooledItem>() is { } item) item.OnRepool -= TakeBack;
    }

    void TakeBack(IPooledItem item)
    {
        if (_InactiveItems.Contains(item)) return;
        Parking.Park(item.GetItemObject());
        _InactiveItems.Enqueue(item);
    }
}
