using KZ.Networking.Messaging;
using KZ.Networking.Messaging.Messages;
using Skein.Components;
using NetMessenger = Skein.Messaging.NetMessenger;

namespace KZ.Networking.Components.Client;

/// <summary>Passes the texts that the server sends on to whoever shows them.</summary>
public sealed class KZClientTextMessage : NetComponent
{
    public delegate void MessageEventDel(NetServerMessage message);

    public static event MessageEventDel? OnMessageReceived;

    /// <summary>Drops all subscribers.</summary>
    public static void FlushEvents() => OnMessageReceived = null;

    protected override void OnStarted() => NetMessenger.RegisterFromServerHandler<NetServerMessage>(
        MessageCodes.NET_SERVER_TEXT_MESSAGE, static (message, _) => OnMessageReceived?.Invoke(message), NetMessenger.ShowCost);
}
