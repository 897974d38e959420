/*
 * Carries one int as a packed unsigned number; the two casts undo each other, so -1 travels as
 * 4294967295 and returns as -1.
 */
using Wire;

namespace KZ.Networking.Messages;

/// <summary>The remaining seconds of the round.</summary>
public sealed class NetTimerMessage : MessageBase
{
    public int time;

    public NetTimerMessage() { }
    public NetTimerMessage(int seconds) => time = seconds;

    public override void Serialize(NetworkWriter writer) => writer.WritePackedUInt32((uint)time);
    public override void Deserialize(NetworkReader reader) => time = (int)reader.ReadPackedUInt32();
}
