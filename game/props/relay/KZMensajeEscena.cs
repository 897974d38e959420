using Wire;

namespace KZ.Online;

/// <summary>Message with the states, or with one event, of the scene relay.</summary>
public sealed class KZMensajeEscena : MessageBase
{
    public byte[]? datos;

    public override void Serialize(NetworkWriter writer) => writer.WriteBytesFull(datos);
    public override void Deserialize(NetworkReader reader) => datos = reader.ReadBytesAndSize();
}
