namespace Skein.Threading;

/// <summary>A thread-safe queue.</summary>
public sealed class ConcurrentQueue<T>
{
    readonly Queue<T> items = new();
    readonly Lock mutex = new();

    public void Add(T item)
    {
        lock (mutex) items.Enqueue(item);
    }

    public void Clear()
    {
        lock (mutex) items.Clear();
    }

    /// <summary>Takes the oldest item; an empty queue throws.</summary>
    public T GetNext()
    {
        lock (mutex) return items.Dequeue();
    }

    public int GetCount()
    {
        lock (mutex) return items.Count;
    }
}
