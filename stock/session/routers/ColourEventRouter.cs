/*
 * Trigger raises the server's handlers for a key, then sends key and colour in an RPC, whose
 * registered delegate raises the client handlers on receipt.
 */
namespace KZ.Networking.Router;

/// <summary>An event router whose events carry a colour.</summary>
public sealed class ColourEventRouter : Router
{
    const int Call = unchecked((int)0xEF89DE66);

    static ColourEventRouter()
    {
        // The reads must keep the order key, then colour, to match Trigger.
        RegisterRpcDelegate<ColourEventRouter>(Call, static (router, reader) => router.Rpc_Trigger((int)reader.ReadPackedUInt32(), reader.ReadColor()));
    }

    public EventLogic<Colour> Logic { get; } = new();

    public void Trigger(int key, Colour colour)
    {
        if (!IsOnServer(nameof(Trigger))) return;
        Logic.ServerTrigger(key, colour);
        var call = StartRpc(Call, key);
        call.Write(colour);
        Send(call, nameof(Rpc_Trigger));
    }

    void Rpc_Trigger(int key, Colour colour) => Logic.ClientTrigger(key, colour);
}
