using Skein.Messaging.Messages;
using Skein.Messaging;
using Wire;

namespace Skein.Components.Server;

/// <summary>Gives each new client a copy of the whole model.</summary>
public sealed class NetServerCatchUp : NetComponent
{
    protected override void OnAttached()
    {
        base.OnAttached();
        NetMessenger.RegisterFromClientHandler<NetNullMessage>(MessageCodes.NET_CATCH_UP_REQUEST, OnRequest);
        Model.Unlock();
    }

    void OnRequest(NetNullMessage message, NetworkConnection connection)
    {
        Model.PropagateSyncablesToClient(connection);
        NetMessenger.Send(connection, MessageCodes.NET_CATCH_UP_COMPLETE, message);
    }
}
