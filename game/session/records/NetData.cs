using Skein.Objects;
using Wire;

namespace KZ.Networking.Objects;

/// <summary>The used part of a buffer, sent between the platforms of server and client.</summary>
public sealed class NetData : NetConnectionAssociation
{
    public byte[]? Data;

    /// <summary>The number of bytes that are used.</summary>
    public int size;

    public NetData() { }
    public NetData(byte[] data) => Set(data, data.Length);
    public NetData(byte[]? data, int size) => Set(data, size);

    public void Set(byte[]? data, int size)
    {
        Data = data;
        this.size = size;
    }

    public override void Serialize(NetworkWriter writer)
    {
        base.Serialize(writer);
        writer.WriteBytesAndSize(Data, size);
    }

    public override void Deserialize(NetworkReader reader)
    {
        base.Deserialize(reader);
        Data = reader.ReadBytesAndSize();
        size = Data.Length;
    }

    public override string ToString() => $"NetData: {size}";
}
