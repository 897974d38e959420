namespace Skein.Pooling;

/// <summary>A pooled object that exists on each machine by itself. Enabling it returns it to its pool.</summary>
public class PooledLocalItem : Component, IPooledItem
{
    bool _Active;
    string _Name = "";

    public event RepoolHandler? OnRepool;

    /// <summary>True between <see cref="OnSpawn"/> and <see cref="Repool"/>.</summary>
    public bool Active => _Active;
    public bool Pooled => !_Active;

    public GameObject GetItemObject() => GameObject;
    public void SetNamePrefix(string prefix) => GameObject.Name = $"{prefix} {_Name}";

    public virtual void OnSpawn() => _Active = true;
    public virtual void PostSpawn() { }

    public void Repool()
    {
        _Active = false;
        OnRepool?.Invoke(this);
    }

    protected override void OnAttached() => _Name = GameObject.Name;
    protected override void OnEnabled() => Repool();
}
