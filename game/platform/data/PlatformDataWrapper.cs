namespace LV.CorePlatform.Utils.Data;

/// <summary>A record that caches its serialised bytes, and renews them only after a change.</summary>
public abstract class PlatformDataWrapper
{
    readonly DataWriter _dataStream = new(10);

    /// <summary>Whether the record has changed since it was last serialised.</summary>
    public bool Dirty { get; set; } = true;

    public byte Flag
    {
        get => _dataStream.Flag;
        set => _dataStream.SetFlag(value);
    }

    /// <summary>The serialised record. The array may be longer than that.</summary>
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

    /// <summary>Reads the fields from received bytes.</summary>
    public void ApplyData(DataReader reader) => Deserialize(reader);

    protected abstract void Serialize(DataWriter writer);
    protected abstract void Deserialize(DataReader reader);
}
