/*
 * Wraps a single float as a record of the model, written and read back as the bare value without
 * other fields.
 */
using Wire;

namespace Skein.Objects;

public sealed class NetFloat : NetObject
{
    public float Value;

    public NetFloat() { }
    public NetFloat(float value) => Value = value;

    public override void Serialize(NetworkWriter writer) => writer.Write(Value);
    public override void Deserialize(NetworkReader reader) => Value = reader.ReadSingle();
    public override string ToString() => $"NetFloat: {Value}";
}
