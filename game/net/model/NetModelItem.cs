using Skein.Objects;

namespace Skein.Model;

/// <summary>The value under one key, and its subscribers.</summary>
sealed class NetModelItem<T> where T : NetObject
{
    public event Action<T?>? OnItemUpdated;

    public T? Item { get; private set; }

    public void Set(T? item) => Item = item;
    public void Notify(T? item) => SafeCall.Raise(OnItemUpdated, item);

    public override string ToString() => Item?.ToString() ?? "Null";
}
