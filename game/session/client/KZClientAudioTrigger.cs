using KZ.Networking.Messaging;
using KZ.Networking.Messaging.Messages;
using Skein.Components;
using NetMessenger = Skein.Messaging.NetMessenger;

namespace KZ.Networking.Components.Client;

/// <summary>Receives the keys of sounds from the server, and passes them on to whatever plays them.</summary>
public sealed class KZClientAudioTrigger : NetComponent
{
    public delegate void MessageEventDel(NetServerMessage message);

    public static event MessageEventDel? OnMessageReceived;

    /// <summary>Removes all subscribers.</summary>
    public static void FlushEvents() => OnMessageReceived = null;

    protected override void OnStarted() => NetMessenger.RegisterFromServerHandler<NetServerMessage>(
        MessageCodes.NET_SERVER_AUDIO, static (message, _) => OnMessageReceived?.Invoke(message), NetMessenger.ShowCost);
}
