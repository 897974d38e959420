namespace Skein.Threading;

/// <summary>A thread-safe queue.</summary>
public sealed class ConcurrentQueue<T>
{
    readonly Queue<T> items = new();
    readonly Lock door = new();

    public void Add(T item)
    {
        lock (door) items.Enqueue(item);
    }

    public void Clear()
    {
        lock (door) items.Clear();
    }

    /// <summary>Takes the oldest item; an empty queue throws.</summary>
    public T GetNext()
    {
        lock (door) return items.Dequeue();
    }

    public int GetCount()
    {
        lock (door) return items.Count;
    }
}
