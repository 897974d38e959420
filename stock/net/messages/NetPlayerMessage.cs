using Skein.Objects;
using Wire;

namespace Skein.Messaging.Messages;

/// <summary>Sends one player's record. Reading fills the record that the message was constructed with.</summary>
public sealed class NetPlayerMessage<T>(T player) : MessageBase where T : NetPlayer
{
    public T Player = player;

    public override void Serialize(NetworkWriter writer) => Player.Serialize(writer);
    public override void Deserialize(NetworkReader reader) => Player.Deserialize(reader);
}
