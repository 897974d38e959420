using KZ.Networking.Delegates;
using KZ.Networking.Objects;
using Skein.Contexts;
using Skein.Messaging;
using Skein.Messaging.Messages;
using Skein.Model;
using Skein.Objects;
using Wire;

namespace Skein.Components.Client;

/// <summary>Answers the server's requests while joining: who this client is, and which players it brings.</summary>
public class NetClientMemberManager : NetComponent
{
    /// <summary>Raised when the server wants a password. A subscriber gets it from the user and calls <see cref="SendAuth"/>.</summary>
    public static event Handler? OnPasswordRequest;

    /// <summary>Removes all subscribers.</summary>
    public static void FlushEvent() => OnPasswordRequest = null;

    /// <summary>Tells the server who this client is. The server accepts one answer only.</summary>
    public void SendAuth(bool clientAuthPassed, string password)
    {
        if (NetMessenger.ServerConnection is { } server)
            NetMessenger.Send(server, MessageCodes.NET_MEMBER_AUTH_REPLY, CreateAuthMessage(clientAuthPassed, password));
        else
            LogLV.LogFormatE("SendAuth Failed: No connection found");
    }

    /// <summary>Tells the server that it has received everything from this client.</summary>
    public void SendSetupComplete() => NetMessenger.SendAsClient(MessageCodes.NET_MEMBER_SETUP_STATE, new NetBoolMessage(true));

    protected virtual NetAuthMessage CreateAuthMessage(bool clientAuthPassed, string password) =>
        new(clientAuthPassed, NetMemberContext.PlayerCount, platformID: "", password, version: 0, debug: false);

    protected virtual void OnRequestPlayers(NetNullMessage message, NetworkConnection connection) =>
        NetMessenger.Send(connection, MessageCodes.NET_MEMBER_PLAYERS, GetPlayersMessage());

    protected virtual void OnMemberAdded(NetMember member) { }
    protected virtual void OnMemberUpdated(NetMember member) { }
    protected virtual void OnMemberRemoved(NetMember member) { }

    protected virtual NetPlayersMessage<NetBruiser> GetPlayersMessage() =>
        new(NetMemberContext.GetPlayers<NetBruiser>().OfType<NetBruiser>());

    protected override void OnAttached()
    {
        base.OnAttached();
        NetMessenger.RegisterFromServerHandler<NetAuthRequestMessage>(MessageCodes.NET_MEMBER_AUTH_REQUEST, OnRequestAuth);
        NetMessenger.RegisterFromServerHandler<NetNullMessage>(MessageCodes.NET_MEMBER_REQUEST_PLAYERS, OnRequestPlayers);
        Model.Subscribe<NetMember>(NetModelKeys.NET_MEMBERS, OnMemberAdded, OnMemberUpdated, OnMemberRemoved);
    }

    protected override void OnDestroyed() =>
        Model.Unsubscribe<NetMember>(NetModelKeys.NET_MEMBERS, OnMemberAdded, OnMemberUpdated, OnMemberRemoved);

    void OnRequestAuth(NetAuthRequestMessage request, NetworkConnection connection)
    {
        if (request is { IsMatchmakingJoin: true, PlayerIds: null or [] })
        {
            LogLV.LogFormatE("OnRequestAuth got invalid playerIds from official server");
            SendAuth(false, "");
        }
        else if (request.RequestPassword && OnPasswordRequest is { } ask)
        {
            ask();
        }
        else
        {
            SendAuth(true, "");
        }
    }
}
