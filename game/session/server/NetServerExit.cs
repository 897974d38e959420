using Skein.Messaging.Messages;
using Skein.Messaging;
using Skein.Threading;
using Wire;

namespace Skein.Components.Server;

/// <summary>Sends clients away: first the reason, then the end.</summary>
public sealed class NetServerExit : NetComponent
{
    const float Grace = 2;

    public void RequestExit(NetworkConnection? connection, string reason)
    {
        NetMessenger.Send(connection, MessageCodes.NET_EXIT_REASON, new NetExitMessage(reason));
        Run(EngineThreadHandler.DelayAction(Grace, () =>
        {
            connection?.Disconnect();
            connection?.Dispose();
        }));
    }
}
