namespace Skein.Pooling;

public delegate void RepoolHandler(IPooledItem item);

/// <summary>On the root of an object that a <see cref="Pool"/> hands out and takes back.</summary>
public interface IPooledItem
{
    /// <summary>True while the item is free.</summary>
    bool Pooled { get; }

    /// <summary>The item wants to go back.</summary>
    event RepoolHandler? OnRepool;

    GameObject GetItemObject();

    /// <summary>The item has been handed out; it is still parked.</summary>
    void OnSpawn();

    /// <summary>Returns the item to its pool.</summary>
    void Repool();

    /// <summary>Renames the object to the prefix, a space and its first name.</summary>
    void SetNamePrefix(string prefix);

    /// <summary>Whoever took the item has placed it.</summary>
    void PostSpawn();
}
