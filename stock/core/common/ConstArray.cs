namespace Lumbervane.Common;

/// <summary>A list of a fixed capacity that never allocates after its making.</summary>
public class ConstArray<T>
{
    protected T[] _data = [];

    public ConstArray(int size) => _data = new T[size];
    public ConstArray(uint size) => _data = new T[size];

    /// <summary>Without storage: the subclass must give it some before anything is added.</summary>
    protected ConstArray() { }

    /// <summary>How many slots are in use.</summary>
    public int sLength { get; private set; }

    public uint Length => (uint)sLength;
    public int MaxSize => _data.Length;

    /// <summary>A slot; only the capacity bounds the index.</summary>
    public T this[int index]
    {
        get => _data[index];
        set => _data[index] = value;
    }

    public T this[uint index]
    {
        get => _data[index];
        set => _data[index] = value;
    }

    public void Insert(T obj, uint index) => Insert(obj, (int)Math.Min(index, Length));
    public void RemoveAtIndex(uint index) => RemoveAtIndex((int)index);
    public void Add(T obj) => Insert(obj, sLength);

    /// <summary>Moves the later elements up. A full list drops the new one, with an error line.</summary>
    public void Insert(T obj, int index)
    {
        if (sLength == _data.Length)
        {
            Log.Error($"Array Out of Bounds: Increase Size ({_data.FirstOrDefault()})");
            return;
        }
        index = Math.Min(index, sLength);
        Array.Copy(_data, index, _data, index + 1, sLength++ - index);
        _data[index] = obj;
    }

    /// <summary>Removes the first equal element; the last one takes its place.</summary>
    public void Remove(T objectT)
    {
        if (IndexOf(objectT) is >= 0 and var index) RemoveAtIndex(index);
    }

    public void RemoveAtIndex(int index)
    {
        _data[index] = _data[sLength - 1];
        sLength--;
    }

    /// <summary>Removes the first equal element and keeps the order.</summary>
    public void RemoveStable(T objectT)
    {
        if (IndexOf(objectT) is >= 0 and var index) Array.Copy(_data, index + 1, _data, index, --sLength - index);
    }

    public bool Contains(T objectT) => IndexOf(objectT) >= 0;

    public void Clear() => sLength = 0;

    public T[] ToArray() => _data[..sLength];

    int IndexOf(T objectT) => Array.IndexOf(_data, objectT, 0, sLength);
}
