using Skein.Messaging;
using Skein.Messaging.Messages;
using Skein.Model;
using Skein.Objects;
using Wire;

namespace Skein.Components.Server;

/// <summary>Sends each new member a copy of the whole model.</summary>
public sealed class NetServerCatchUp : NetComponent
{
    /// <summary>Least seconds between two copies for one connection. An honest client asks once.</summary>
    const double Pause = 1;

    readonly Dictionary<int, double> lastCopies = [];

    protected override void OnAttached()
    {
        base.OnAttached();
        NetMessenger.RegisterFromClientHandler<NetNullMessage>(MessageCodes.NET_CATCH_UP_REQUEST, OnRequest);
        Model.Subscribe<NetMember>(NetModelKeys.NET_MEMBERS, null, null, Forget);
        Model.Unlock();
    }

    protected override void OnDestroyed() => Model.Unsubscribe<NetMember>(NetModelKeys.NET_MEMBERS, null, null, Forget);

    void Forget(NetMember member) => lastCopies.Remove(member.ConnectionId);

    void OnRequest(NetNullMessage message, NetworkConnection connection)
    {
        if (lastCopies.TryGetValue(connection.connectionId, out var last) && Clock.RealNow - last < Pause)
        {
            connection.CountFault();
            return;
        }
        lastCopies[connection.connectionId] = Clock.RealNow;
        Model.PropagateSyncablesToClient(connection);
        NetMessenger.Send(connection, MessageCodes.NET_CATCH_UP_COMPLETE, message);
    }
}
