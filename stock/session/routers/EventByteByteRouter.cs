/*
 * Trigger raises the server's handlers for a key, then sends the key and both bytes in an RPC that
 * raises the client handlers on receipt.
 */
namespace KZ.Networking.Router;

/// <summary>An event router whose events carry two bytes.</summary>
public sealed class EventByteByteRouter : Router
{
    const int Call = unchecked((int)0xBFC2FC22);

    static EventByteByteRouter()
    {
        RegisterRpcDelegate<EventByteByteRouter>(Call, static (router, reader) =>
            router.Rpc_Trigger((int)reader.ReadPackedUInt32(), (byte)reader.ReadPackedUInt32(), (byte)reader.ReadPackedUInt32()));
    }

    public EventLogic<byte, byte> Logic { get; } = new();

    public void Trigger(int key, byte value1, byte value2)
    {
        if (!IsOnServer(nameof(Trigger))) return;
        Logic.ServerTrigger(key, value1, value2);
        var call = StartRpc(Call, key);
        // Each byte travels as a packed unsigned number, and the cast on receipt loses nothing
        // because the value is at most 255.
        call.WritePackedUInt32(value1);
        call.WritePackedUInt32(value2);
        Send(call, nameof(Rpc_Trigger));
    }

    void Rpc_Trigger(int key, byte value1, byte value2) => Logic.ClientTrigger(key, value1, value2);
}
