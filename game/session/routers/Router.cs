using Wire;

namespace KZ.Networking.Router;

/// <summary>A networked object without state, through which the server tells all clients of something that has happened.</summary>
public abstract class Router : NetworkBehaviour
{
    /// <summary>False, with a warning, where no server runs.</summary>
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
