using KZ.Config;
using KZ.NetworkedInput;
using KZ.Networking.Messages;
using KZ.Networking.Messaging;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Components.Server;
using Skein.Messaging.Messages;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Voriz;
using Wire;
using NetMessenger = Skein.Messaging.NetMessenger;

namespace KZ.Networking.Components.Server;

/// <summary>The game's part of admission: checks the version, takes bruisers as players, and cleans up after members who leave.</summary>
public sealed partial class KZServerMemberManager : NetServerMemberManager
{
    /// <summary>Computer bruisers do not count: they make room on the next stage.</summary>
    protected override int PlayersPresent => KZNetUtils.GetAllBruisers(onlyPlayers: true).Count;

    protected override void OnAttached()
    {
        base.OnAttached();
        NetworkServer.IsIdle = static connection => NetUtils.GetPlayers<NetBruiser>(connection.connectionId).Count == 0;
        NetMessenger.RegisterFromClientHandler<NetNullMessage>(MessageCodes.NET_CLIENT_REQUEST_IMMEDIATE_CLEANUP, OnCleanupRequest);
        NetMessenger.RegisterFromClientHandler<NetBoolMessage>(MessageCodes.NET_CLIENT_PAUSE_STATE_CHANGED, OnPauseStateChanged);
        Model.Subscribe<NetInt>(KZModelKeys.GAME_SERVER_PRIVATE, OnPrivateChanged);
        OnPrivateChanged(Model.GetItem<NetInt>(KZModelKeys.GAME_SERVER_PRIVATE));
    }

    protected override void OnStarted()
    {
        FollowRounds();
        Model.Subscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, null, null, OnBruiserRemoved);
        Model.Subscribe<NetPlatform>(KZModelKeys.NET_PLATFORMS, null, null, OnPlatformRemoved);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        IgnoreRounds();
        Model.Unsubscribe<NetInt>(KZModelKeys.GAME_SERVER_PRIVATE, OnPrivateChanged);
        Model.Unsubscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, null, null, OnBruiserRemoved);
        Model.Unsubscribe<NetPlatform>(KZModelKeys.NET_PLATFORMS, null, null, OnPlatformRemoved);
    }

    protected override AuthenticationResult Authenticate(NetworkConnection connection, NetAuthMessage message)
    {
        var result = base.Authenticate(connection, message);
        if (!result.Success) return result;
        if (!message.ClientAuthPassed) return AuthenticationResult.Failed(NetJSONKeys.Disconnect_Authentication_Failed);
        if (message.Version != KZConfigResourceLoader.ConfigData.Live()?.NetworkVersion)
            return AuthenticationResult.Failed(NetJSONKeys.Disconnect_Version_Mismatch);

        Log.Info($"LOCAL INFO: {ForeignText.Clean(message.PlatformID)} : {message.Players}");
        if (ServerCommunicator == null || ServerCommunicator.ActiveSessionData is not null) return result;
        LogLV.LogFormatE("Authenticate failed. Active session is null");
        return AuthenticationResult.Failed(NetJSONKeys.Disconnect_Authentication_Failed);
    }

    protected override void FinaliseConnection(NetworkConnection? connection, NetAuthMessage message, AuthenticationResult result)
    {
        base.FinaliseConnection(connection, message, result);
        // Refused clients are told the version too, so that they learn which one they need.
        if (message.Debug)
            NetMessenger.Send(connection, Skein.Messaging.MessageCodes.DEBUG_LOG_MESSAGE,
                new NetString(KZConfigResourceLoader.GetVersion()));
    }

    protected override bool HasJoined(NetMember member) => base.HasJoined(member) && KZNetUtils.GetPlatformForMember(member) is not null;

    protected override void RegisterCustomPlayersHandler()
    {
        RegisterPlayersHandler<NetBruiser>(ForeignBruiser.Correct);
        NetMessenger.RegisterFromClientHandler<NetChatMessage>(MessageCodes.NET_CLIENT_ALTERED_VOIP_STATE, ReceiveAlteredVoipState);
    }

    protected override void RemoveCustomPlayersFromMember(NetMember member)
    {
        // A held jump lets a bruiser sink to the ground, so that nobody takes it for a player any more.
        foreach (var bruiser in NetUtils.GetPlayers<NetBruiser>(member))
        {
            if (!bruiser.Alive || InputOf(bruiser).Live() is not { } input) continue;
            input.FlushCurrentInputs();
            input.SetDigitalInput(InputState.INPUT_JUMP, true);
        }
        RemovePlayersFromMember<NetBruiser>(member);
        // Voice records are usually removed with the platform record, which this member may never have sent.
        NetUtils.Remove<NetChat>(KZModelKeys.NET_CHAT, member.ConnectionId);
    }

    /// <summary>Kicks members, in the order in which they joined, until the rest fits. The host stays.</summary>
    protected override void OnMaxPlayersUpdated(int maxPlayers)
    {
        var count = PlayersPresent;
        LogLV.LogFormatW("Max players updated: Removing excess players. CURRENT: {0} : max : {1}", count, maxPlayers);
        var excess = count - maxPlayers;
        if (excess <= 0) return;
        LogLV.LogFormatE("Removing {0} players", excess);
        foreach (var member in NetUtils.GetMembers().FindAll(static member => member.ConnectionId != 0))
        {
            if (excess < 1) break;
            excess -= NetUtils.GetPlayers<NetBruiser>(member).Count;
            LogLV.LogFormatE("Removing member {0}", member);
            ServerExit.RequestExit(NetUtils.GetConnection(member), NetJSONKeys.Disconnect_Server_Player_Truncate);
        }
    }

    void ReceiveAlteredVoipState(NetChatMessage message, NetworkConnection connection)
    {
        if (message.Controller > NetChat.LastController)
        {
            connection.CountFault();
            return;
        }
        var known = KZNetUtils.GetChat(connection.connectionId);
        var chat = known ?? new NetChat(connection.connectionId);
        chat.SetVoice(message.Controller, message.Value);
        if (known is null) Model.Add(KZModelKeys.NET_CHAT, chat);
        else Model.UpdateCollectionItem(KZModelKeys.NET_CHAT, chat);
    }

    void OnPauseStateChanged(NetBoolMessage message, NetworkConnection connection)
    {
        if (NetUtils.GetMember(connection) is not { } member) return;
        member.Paused = message.Value;
        Model.UpdateCollectionItem(NetModelKeys.NET_MEMBERS, member);
    }

    /// <summary>Destroys figures that belong to no member. Any client may request this, so the computer's figures stay.</summary>
    static void OnCleanupRequest(NetNullMessage message, NetworkConnection connection)
    {
        foreach (var actor in Actor.CachedActors.FindAll(static actor => !actor.IsAI && actor.ControlledBy != Actor.ControlledTypes.AI))
        {
            // The record of a new figure does not know its network id yet.
            var record = NetUtils.GetPlayers<NetBruiser>().Find(one => one.Instance == actor.GameObject)
                ?? KZNetUtils.GetBruiserForActor(actor);
            if (KZNetUtils.GetMember(record) is null) NetworkServer.Destroy(actor.GameObject);
        }
    }

    static void OnBruiserRemoved(NetBruiser bruiser)
    {
        if (bruiser.CrewId != KZNetUtils.NoCrew) KZNetUtils.RemoveBruiserFromCrew(bruiser);
        if (bruiser.playerType != NetPlayer.PlayerType.Player) return;
        if (KZNetUtils.GetActor(bruiser).Live() is { } actor) actor.controlHandeler.ResetVariables();
        else Log.Info("Removing Bruiser: Bruiser Instance is null (KZServerMemberManager)");
    }

    static void OnPlatformRemoved(NetPlatform platform) => NetUtils.Remove<NetChat>(KZModelKeys.NET_CHAT, platform.ConnectionId);

    static InputState? InputOf(NetBruiser bruiser) => KZNetUtils.GetActor(bruiser).Live()?.inputHandler;
}
