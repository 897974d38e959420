/*
 * Wraps one int as a record of the model.
 */
using Wire;

namespace Skein.Objects;

public sealed class NetInt : NetObject
{
    public int Value;

    public NetInt() { }
    public NetInt(int value) => Value = value;

    /// <summary>
    /// A value of -1 is packed as 4294967295, and the cast in Deserialize turns it back.
    /// </summary>
    public override void Serialize(NetworkWriter writer) => writer.WritePackedUInt32((uint)Value);
    public override void Deserialize(NetworkReader reader) => Value = (int)reader.ReadPackedUInt32();
    public override string ToString() => $"NetInt: {Value}";
}
