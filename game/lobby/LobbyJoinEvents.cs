/*
 * Acts on two events that it follows from creation to destruction. When the local player joins a
 * lobby, it resets the local set-up and starts a routine that repeats the slot request until
 * permission arrives or the attempts run out. When a player joins, it asks for that lobby's data
 * and sends its own costumes and voice. ClearData stops the routine, both on leaving and before a
 * new one starts.
 */
using KZ.Core;
using KZ.Platform.Lobby.Messages;
using KZ.Platform.Lobby.Utils;
using KZ.UI;
using KZ.UI.Bruisers;
using LV.CorePlatform;

namespace KZ.Platform.Lobby;

/// <summary>Requests a slot in a lobby that was just joined, and exchanges voices, costumes and addresses with every newcomer.</summary>
public sealed class LobbyJoinEvents : LobbyPart
{
    /// <summary>Seconds between two requests for a slot, and how many may follow the first forced one.</summary>
    const int _joinWaitAmount = 4, _joinRetryAmount = 15;

    /// <summary>
    /// One object serves all requests, so Ask must address it anew before each sending.
    /// </summary>
    readonly LobbyMessage _requestMessage = new();
    Routine? _retryer;

    public override void ClearData()
    {
        Stop(_retryer);
        _retryer = null;
    }

    /// <summary>Requests the main controller's slot until the host grants it. After a minute without success the lobby is left.</summary>
    public IEnumerator<Wait> StartRequestingSlot()
    {
        var controller = Platform.MainController;
        // A negative controller means none is set; the last one used in the menus stands in, or 0
        // without an input handler.
        if (controller < 0) controller = KZUIInputHandler.Current.Live()?.LastActiveUIPlayer ?? 0;
        while (Scenes.Active.Name != Global.MENU_SCENE_NAME) yield return Wait.NextFrame;

        var players = Manager.Players;
        players.RequestSlot(controller, join: true);
        for (var attempt = 0; Platform.IsInLobby && players.GetPermission(controller) != Permission.In; attempt++)
        {
            // Attempts 0 to 15 send 16 forced requests four seconds apart, so the lobby is left
            // after about 64 seconds.
            if (attempt > _joinRetryAmount)
            {
                // Set before leaving, so that the reason is already there for whatever reacts to
                // the departure.
                players.LeaveReason = LobbyCodes.CONNECTION_FAIL;
                Platform.LeaveLobby();
                break;
            }
            players.RequestSlot(controller, join: true, forceSend: true);
            yield return _joinWaitAmount;
        }
    }

    protected override void OnCreated()
    {
        // Both events are static and would keep calling this component after its end if
        // OnDestroyed did not unsubscribe.
        PlatformEvents.OnLobbyJoinedEvent += OnLobbyJoined;
        LobbyPlayerManager.OnPlayerJoined += OnPlayerJoined;
    }

    protected override void OnDestroyed()
    {
        PlatformEvents.OnLobbyJoinedEvent -= OnLobbyJoined;
        LobbyPlayerManager.OnPlayerJoined -= OnPlayerJoined;
    }

    void OnLobbyJoined()
    {
        Debug.LogError("[LOBBYMESSAGE] OnLobbyJoinedEvent");
        Manager.Players.LeaveReason = null;
        Manager.LocalBruisers.ForceAllTo(BruiserUtils.PlayerState.InActive);
        Manager.LocalAccounts.ForceAllTo(-1);
        // Stops a routine left from an earlier join, so that two never send requests side by side.
        ClearData();
        _retryer = Run(StartRequestingSlot());
    }

    void OnPlayerJoined(BaseUserInfo user, int playerID)
    {
        Debug.LogError("[LOBBYMESSAGE] OnPlayerJoined: {0} | ID: {1}", user, playerID);
        // LobbyState handles this request by sending the asker its flags, team limit, mode and
        // privacy.
        Ask(MessageTypes.LOBBY_CLIENT_MESSAGE, LobbyMessageFlags.LOBBY_INFO_REQUEST);
        Ask(MessageTypes.LOBBY_USER_MESSAGE, LobbyMessageFlags.PLAYER_AMOUNT_UPDATE);
        Ask(MessageTypes.LOBBY_USER_MESSAGE, LobbyMessageFlags.PLAYER_VOIP_REQUEST);
        Ask(MessageTypes.LOBBY_USER_MESSAGE, LobbyMessageFlags.LOBBY_USER_IP_REQUEST);
        Ask(MessageTypes.LOBBY_USER_MESSAGE, LobbyMessageFlags.PLAYER_COSTUMES_UPDATE);
        Manager.BruiserMessageSender.SendCostumes();
        Manager.VoiceStates.SendVoice();
    }

    void Ask(MessageTypes channel, byte type)
    {
        _requestMessage.Address(channel, type);
        Platform.SendLobbyMessage(_requestMessage);
    }
}
