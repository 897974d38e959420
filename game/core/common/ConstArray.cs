namespace Lumbervane.Common;

/// <summary>A list of a fixed capacity that never allocates after its making.</summary>
public class ConstArray<T>(int size)
{
    readonly T[] _data = new T[size];

    /// <summary>How many slots are in use.</summary>
    public int Length { get; private set; }

    public int MaxSize => _data.Length;

    /// <summary>A slot; only the capacity bounds the index.</summary>
    public T this[int index]
    {
        get => _data[index];
        set => _data[index] = value;
    }

    public void Add(T obj) => Insert(obj, Length);

    /// <summary>Moves the later elements up. A full list drops the new one, with an error line.</summary>
    public void Insert(T obj, int index)
    {
        if (Length == _data.Length)
        {
            Log.Error($"Array Out of Bounds: Increase Size ({_data.FirstOrDefault()})");
            return;
        }
        index = Math.Min(index, Length);
        Array.Copy(_data, index, _data, index + 1, Length++ - index);
        _data[index] = obj;
    }

    /// <summary>Removes the first equal element; the last one takes its place.</summary>
    public void Remove(T objectT)
    {
        if (IndexOf(objectT) is >= 0 and var index) RemoveAtIndex(index);
    }

    public void RemoveAtIndex(int index) => _data[index] = _data[--Length];

    /// <summary>Removes the first equal element and keeps the order.</summary>
    public void RemoveStable(T objectT)
    {
        if (IndexOf(objectT) is >= 0 and var index) Array.Copy(_data, index + 1, _data, index, --Length - index);
    }

    public bool Contains(T objectT) => IndexOf(objectT) >= 0;

    public void Clear() => Length = 0;

    public T[] ToArray() => _data[..Length];

    int IndexOf(T objectT) => Array.IndexOf(_data, objectT, 0, Length);
}
