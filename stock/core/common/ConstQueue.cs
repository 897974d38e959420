namespace Lumbervane.Common;

/// <summary>A ring whose elements are all made beforehand. It checks nothing and holds one element less than its size.</summary>
public sealed class ConstQueue<T> where T : new()
{
    readonly T[] _data;
    int _dataIndexTarget;

    public ConstQueue(int size) => _data = CollectionsX.Generate<T>(size);

    public int FrontIndex { get; private set; }
    public int MaxSize => _data.Length;
    public bool Any => FrontIndex != _dataIndexTarget;

    /// <summary>The element so many places behind the front.</summary>
    public T this[int index] => _data[(index + FrontIndex) % _data.Length];

    public int Length
    {
        get => MathfX.Wrap(_dataIndexTarget - FrontIndex, _data.Length);
        set => _dataIndexTarget = (FrontIndex + value) % _data.Length;
    }

    public void Enqueue(T obj)
    {
        _data[_dataIndexTarget] = obj;
        _dataIndexTarget = (_dataIndexTarget + 1) % _data.Length;
    }

    public T Dequeue()
    {
        var front = Peek();
        FrontIndex = (FrontIndex + 1) % _data.Length;
        return front;
    }

    public T Peek() => _data[FrontIndex];

    public void Clear() => _dataIndexTarget = FrontIndex;
}
