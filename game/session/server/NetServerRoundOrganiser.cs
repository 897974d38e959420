/*
 * Turns the round events inherited from the base class into network messages without content, so
 * that the message code alone tells a client what happened. Starting the component subscribes one
 * forwarder per broadcast event, while a targeted send skips the events and goes straight to one
 * connection.
 */
using Skein.Messaging;
using Skein.Messaging.Messages;
using Wire;

namespace Skein.Components.Server;

/// <summary>Forwards the round's events to the remote clients. The host's own client receives them here.</summary>
public sealed class NetServerRoundOrganiser : NetRoundOrganiser
{
    /// <summary>
    /// ClientJoined gets no forwarder in OnStarted, so raising a round event here never broadcasts
    /// it; it can go out through SendTargettedEvent. A new value also needs an arm in the switch
    /// below, which throws otherwise.
    /// </summary>
    public enum NetRoundType { ClientsLoaded, GameSetup, GameStart, GameEnd, PostGameEnd, PreLevelLoad, ClientJoined }

    public static short GetMessageCodeForRoundType(NetRoundType type) => type switch
    {
        NetRoundType.ClientsLoaded => MessageCodes.NET_ROUND_EVENT_ALL_CLIENTS_LOADED,
        NetRoundType.GameSetup => MessageCodes.NET_ROUND_EVENT_GAME_SETUP,
        NetRoundType.GameStart => MessageCodes.NET_ROUND_EVENT_GAME_START,
        NetRoundType.GameEnd => MessageCodes.NET_ROUND_EVENT_GAME_END,
        NetRoundType.PostGameEnd => MessageCodes.NET_ROUND_EVENT_POST_GAME_END,
        NetRoundType.PreLevelLoad => MessageCodes.NET_ROUND_EVENT_PRE_LEVEL_LOAD,
        NetRoundType.ClientJoined => MessageCodes.NET_ROUND_EVENT_CLIENT_JOINED,
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };

    /// <summary>Sends an event to one client only.</summary>
    public void SendTargettedEvent(NetRoundType type, NetworkConnection connection) =>
        NetMessenger.Send(connection, GetMessageCodeForRoundType(type), NetNullMessage.CachedEmptyMessage);

    /// <summary>Removes all subscribers, including the forwarding to clients.</summary>
    public void FlushEvents() => FlushAllEvents();

    /// <summary>
    /// These subscriptions are made only here, so after FlushEvents nothing more is broadcast
    /// unless this runs again.
    /// </summary>
    protected override void OnStarted()
    {
        OnServerClientsLoaded += Forward(NetRoundType.ClientsLoaded);
        OnGameSetup += Forward(NetRoundType.GameSetup);
        OnGameStart += Forward(NetRoundType.GameStart);
        OnGameEnded += Forward(NetRoundType.GameEnd);
        OnPostGameEnded += Forward(NetRoundType.PostGameEnd);
        OnPreLevelLoad += Forward(NetRoundType.PreLevelLoad);
    }

    /// <summary>
    /// The code is looked up when the event is raised, so an unmapped type would throw then and not
    /// at subscription. Sending to self is off because the host's own client shares these events
    /// and would otherwise get each one twice.
    /// </summary>
    static Action Forward(NetRoundType type) =>
        () => NetMessenger.SendAsServer(GetMessageCodeForRoundType(type), NetNullMessage.CachedEmptyMessage, sendToSelf: false);
}
