using Wire;

namespace KZ.Networking.Router;

/// <summary>Base of networked objects without state, through which the server sends events to all clients.</summary>
public abstract class Router : NetworkBehaviour
{
    /// <summary>Whether a server runs here; logs a warning if not.</summary>
    protected bool IsOnServer(string operation)
    {
        if (!NetworkServer.active) Log.Warning($"[Server] function '{GetType().Name}.{operation}' called on client");
        return NetworkServer.active;
    }

    /// <summary>Begins a client call whose first argument is a key or an index.</summary>
    protected NetworkWriter StartRpc(int call, int key)
    {
        var writer = StartRpc(call);
        writer.WritePackedUInt32((uint)key);
        return writer;
    }

    protected void Send(NetworkWriter call, string name) => SendRPCInternal(call, Transport.ReliableChannel, name);
}
