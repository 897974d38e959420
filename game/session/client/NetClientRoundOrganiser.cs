using Skein.Messaging;
using Skein.Messaging.Messages;

namespace Skein.Components.Client;

/// <summary>Raises the events of the server's round organiser on a remote client.</summary>
public sealed class NetClientRoundOrganiser : NetRoundOrganiser
{
    /// <summary>
    /// The cost of an event in the server's message budget. It is high, because the whole game listens, and no honest server sends five a
    /// second.
    /// </summary>
    const int Cost = 10_000;

    protected override void OnStarted()
    {
        Listen(MessageCodes.NET_ROUND_EVENT_ALL_CLIENTS_LOADED, InvokeOnServerClientsLoaded);
        Listen(MessageCodes.NET_ROUND_EVENT_GAME_SETUP, InvokeOnGameSetup);
        Listen(MessageCodes.NET_ROUND_EVENT_GAME_START, InvokeOnGameStart);
        Listen(MessageCodes.NET_ROUND_EVENT_GAME_END, InvokeOnGameEnded);
        Listen(MessageCodes.NET_ROUND_EVENT_POST_GAME_END, InvokeOnPostGameEnded);
        Listen(MessageCodes.NET_ROUND_EVENT_PRE_LEVEL_LOAD, InvokeOnPreLevelLoad);
        Listen(MessageCodes.NET_ROUND_EVENT_CLIENT_JOINED, InvokeOnClientJoined);
    }

    static void Listen(short code, Action raise) => NetMessenger.RegisterFromServerHandler<NetNullMessage>(code, (_, _) => raise(), Cost);
}
