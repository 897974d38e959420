namespace LV.CorePlatform.Utils.Data;

/// <summary>A record that keeps its bytes and writes them anew only after a change.</summary>
public abstract class PlatformDataWrapper
{
    readonly DataWriter _dataStream = new(10);

    /// <summary>Whether something has changed since the bytes were written.</summary>
    public bool Dirty { get; set; } = true;

    public byte Flag
    {
        get => _dataStream.Flag;
        set => _dataStream.SetFlag(value);
    }

    /// <summary>The bytes; the array may be longer than the record.</summary>
    public byte[] RawMessage
    {
        get
        {
            RefreshMessage();
            return _dataStream.DataBuffer;
        }
    }

    public int RawMessageSize
    {
        get
        {
            RefreshMessage();
            return _dataStream.DataSize;
        }
    }

    /// <summary>A copy of exactly the record's bytes.</summary>
    public byte[] CopyMessage() => RawMessage[..RawMessageSize];

    public void RefreshMessage()
    {
        if (!Dirty) return;
        _dataStream.ClearStream();
        Serialize(_dataStream);
        Dirty = false;
    }

    /// <summary>Takes the fields over from received bytes.</summary>
    public void ApplyData(DataReader reader) => Deserialize(reader);

    protected abstract void Serialize(DataWriter writer);
    protected abstract void Deserialize(DataReader reader);
}
