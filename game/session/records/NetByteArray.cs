using Skein.Objects;
using Wire;

namespace KZ.Networking.Objects;

/// <summary>A byte array in the model or in a message. Null and an empty array stay distinct.</summary>
public sealed class NetByteArray : NetObject
{
    public byte[]? Data;

    public NetByteArray() { }
    public NetByteArray(byte[]? data) => Data = data;

    int Length => Data?.Length ?? -1;

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write(Length);
        if (Data is not null) writer.Write(Data, Data.Length);
    }

    public override void Deserialize(NetworkReader reader)
    {
        var length = reader.ReadInt32();
        Data = length < 0 ? null : reader.ReadBytes(length);
    }

    public override string ToString() => $"NetByteArray: {Length}";
}
