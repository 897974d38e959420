namespace KZ.Utils;

/// <summary>Objects to use again; the one returned last is taken first.</summary>
public sealed class Pool<T>(Func<T> objectGenerator)
{
    readonly Stack<T> objects = new();

    /// <summary>How many lie free.</summary>
    public int Count => objects.Count;

    /// <summary>A free object, or a new one.</summary>
    public T Take() => objects.TryPop(out var item) ? item : objectGenerator();

    public void Return(T item) => objects.Push(item);
}
