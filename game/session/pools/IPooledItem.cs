namespace Skein.Pooling;

public delegate void RepoolHandler(IPooledItem item);

/// <summary>Sits on the root of an object that a <see cref="Pool"/> hands out and takes back.</summary>
public interface IPooledItem
{
    /// <summary>True while the item is free.</summary>
    bool Pooled { get; }

    /// <summary>Raised when the item is to be returned.</summary>
    event RepoolHandler? OnRepool;

    GameObject GetItemObject();

    /// <summary>Called when the item has been handed out, before it is placed.</summary>
    void OnSpawn();

    /// <summary>Returns the item to its pool.</summary>
    void Repool();

    /// <summary>Renames the object to the prefix, a space and its original name.</summary>
    void SetNamePrefix(string prefix);

    /// <summary>Called when the item has been placed.</summary>
    void PostSpawn();
}
