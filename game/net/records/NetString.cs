/*
 * Wraps one string as a record of the model; Value starts as empty text, so the parameterless
 * constructor leaves no null.
 */
using Wire;

namespace Skein.Objects;

public sealed class NetString : NetObject
{
    public string Value = "";

    public NetString() { }
    public NetString(string value) => Value = value;

    public override void Serialize(NetworkWriter writer) => writer.Write(Value);
    public override void Deserialize(NetworkReader reader) => Value = reader.ReadString();
    public override string ToString() => $"NetString: {Value}";
}
