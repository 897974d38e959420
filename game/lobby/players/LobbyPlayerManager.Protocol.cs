/*
 * Runs the exchange of messages that gives controllers their slots and takes them away. A member
 * marks its own slot as pending and sends a request; the host answers it in RecievedJoinRequest,
 * and the members apply the answer in RecievedJoinPermited. Newcomers learn the existing slots
 * from lists that each member sends about itself. Host answers, kicks, lists and departures all
 * end in PermissionChanged, which alone creates and removes the records in _playerAllowance and
 * raises the events.
 */
using KZ.Platform.Lobby.Messages;
using KZ.Platform.Lobby.Utils;
using KZ.UI;
using KZ.UI.Bruisers;
using Lumbervane.Platform.Systems.User;
using LV.CorePlatform;
using PlayerState = KZ.UI.Bruisers.BruiserUtils.PlayerState;

namespace KZ.Platform.Lobby;

// The slot protocol: a member sends a request to the host, who decides, applies the decision, and sends the request to all as the answer.
partial class LobbyPlayerManager
{
    readonly JoinRequest _joinMessage = new() { MessageType = MessageTypes.LOBBY_CLIENT_MESSAGE };
    /// <summary>
    /// Has the type of a host's answer, so a kick takes the same path as a refusal.
    /// </summary>
    readonly JoinRequest _kickMessage = new() { MessageType = MessageTypes.LOBBY_HOST_MESSAGE };
    /// <summary>
    /// Shares its flag with the join requests; the message type is what leads it to
    /// OnUpdateRecieved.
    /// </summary>
    readonly JoinUpdate _joinUpdate =
        new() { MessageType = MessageTypes.LOBBY_USER_MESSAGE, Type = LobbyMessageFlags.PLAYER_AMOUNT_REQUEST };

    /// <summary>
    /// Counts held slots, not pending ones. With a maximum of 8, a request finds room at 7 held
    /// slots and none at 8.
    /// </summary>
    bool HasRoom => TotalCache < MaxAllawed && Manager.LobbyStates.CurrentState.HasFlag(LobbyState.State.Joinable);

    /// <summary>Requests that a local controller joins or leaves.</summary>
    /// <remarks>A pending request is sent again only with <paramref name="forceSend"/>.</remarks>
    public void RequestSlot(int playerID, bool join, bool forceSend = false)
    {
        var name = Platform.GetUserName(playerID);
        var id = Platform.GetUserOnlineID(playerID);
        // Before the first slot there is no record, so that request leaves no pending mark and is
        // not held back when repeated.
        if (Record(Manager.MeCache) is { } own)
        {
            // Joining needs a slot that is out, and leaving one that is in. A second join while
            // the first is pending therefore stops here.
            if (!forceSend && own.GetAllowed(playerID) != (join ? Permission.Out : Permission.In)) return;
            // A pending mark leaves the held count alone: a leaving slot still counts, and a
            // requesting one doesn't count yet, until the host's answer is applied.
            own.SetAllowed(playerID, join ? Permission.Requesting : Permission.Leaving, name, id);
        }
        _joinMessage.Info = join ? LobbyCodes.JOIN_REQUEST : LobbyCodes.LEAVE_REQUEST;
        Fill(_joinMessage, playerID, join, join ? name : null, join ? id : OnlineID.INVALID_ID);

        const string Details = " | Join: {0} | User: {1} | Name: {2} | Controller: {3}";
        object?[] details = [join, _joinMessage.UserInfo, _joinMessage.Name, playerID];
        Debug.LogInfo("[lobbyplayermanager] RequestSlot: Send" + Details, details);
        if (Platform.SendLobbyMessage(_joinMessage)) Debug.LogInfo("[lobbyplayermanager] RequestSlot: Sent" + Details, details);
        else Debug.LogWarning("[lobbyplayermanager] RequestSlot: Send failed" + Details, details);
    }

    /// <summary>Takes a slot from a user. Only the host can do so.</summary>
    public void KickUser(BaseUserInfo user, int controllerID)
    {
        if (Record(user) is not { } record || !IAmIn() || !Platform.IsLobbyHost || record.GetAllowed(controllerID) == Permission.Out)
            return;
        _kickMessage.UserInfo = user;
        _kickMessage.Info = $"{LobbyCodes.BRUISER_KICKED}:{record.GetName(controllerID)}";
        // The name and id come from the record, so that listeners to the change get the id of the
        // player who was kicked.
        Fill(_kickMessage, controllerID, false, record.GetName(controllerID), record.GetID(controllerID));
        // Applied at once, without waiting for the message. If another user's kick is applied a
        // second time, it finds the slot out or the record gone, and changes nothing.
        Apply(_kickMessage);
        Platform.SendLobbyMessage(_kickMessage);
    }

    /// <summary>Updates the local user in the messages that are sent in its name.</summary>
    public void UpdateMessageUserInfo() => _joinMessage.UserInfo = _joinUpdate.UserInfo = Manager.MeCache;

    protected override void OnCreated()
    {
        UpdateMessageUserInfo();
        // One flag serves three handlers: requests from clients, answers from the host, and slot
        // lists from users. The kind of registration and the message class keep them apart.
        LobbyPostBox.AddClientEvent<JoinRequest>(LobbyMessageFlags.PLAYER_AMOUNT_REQUEST, RecievedJoinRequest);
        LobbyPostBox.AddHostEvent<JoinRequest>(LobbyMessageFlags.PLAYER_AMOUNT_REQUEST, RecievedJoinPermited);
        LobbyPostBox.AddUserEvent<LobbyMessage>(LobbyMessageFlags.PLAYER_AMOUNT_UPDATE, ResendAllPermits);
        LobbyPostBox.AddUserEvent<JoinUpdate>(LobbyMessageFlags.PLAYER_AMOUNT_REQUEST, OnUpdateRecieved);
        PlatformEvents.OnLobbyUserLeftEvent += PlatformEvents_OnLobbyUserLeftEvent;
        PlatformEvents.OnLobbyNewHostEvent += PlatformEvents_OnLobbyNewHostEvent;
    }

    protected override void OnDestroyed()
    {
        // Each removal must match its registration above in kind, message class, flag and handler.
        LobbyPostBox.RemoveClientEvent<JoinRequest>(LobbyMessageFlags.PLAYER_AMOUNT_REQUEST, RecievedJoinRequest);
        LobbyPostBox.RemoveHostEvent<JoinRequest>(LobbyMessageFlags.PLAYER_AMOUNT_REQUEST, RecievedJoinPermited);
        LobbyPostBox.RemoveUserEvent<LobbyMessage>(LobbyMessageFlags.PLAYER_AMOUNT_UPDATE, ResendAllPermits);
        LobbyPostBox.RemoveUserEvent<JoinUpdate>(LobbyMessageFlags.PLAYER_AMOUNT_REQUEST, OnUpdateRecieved);
        PlatformEvents.OnLobbyUserLeftEvent -= PlatformEvents_OnLobbyUserLeftEvent;
        PlatformEvents.OnLobbyNewHostEvent -= PlatformEvents_OnLobbyNewHostEvent;
    }

    void RecievedJoinRequest(BaseUserInfo sender, JoinRequest request)
    {
        const string Trace = "[LobbyPlayerManager] RecievedJoinRequest";
        var user = request.UserInfo;
        Debug.LogInfo(
            Trace + " | Requested: {0} | For: {1} | Name: {2} | Controller: {3} | Allowed: {4}",
            sender, user, request.Name, request.ControllerID, request.Allowed);
        // This is the only case that gets no answer; the others all reach the send at the end.
        if (user != sender)
        {
            Debug.LogError(Trace + " Failed | Requesting for another user | Requested: {0} | For: {1}", sender, user);
            return;
        }

        // A repeated request, such as one sent again to a new host, is confirmed as it stands and
        // takes no second slot.
        if (GetPermission(user, request.ControllerID) == (request.Allowed ? Permission.In : Permission.Out))
        {
            Debug.LogInfo(Trace + (Record(user) is null ? ": Leave | User: {0}" : ": No Change | User: {0}"), user);
        }
        else if (HasRoom)
        {
            Debug.LogInfo(Trace + ": Joinable | User: {0}", user);
            // The request is applied before the answer is sent, so that the next one finds the slot taken.
            Apply(request);
        }
        else
        {
            // A request to leave gets this answer too, and takes effect when the answer arrives.
            Debug.LogInfo(Trace + ": No Space | User: {0}", user);
            // A requester without a record takes this as its LeaveReason and leaves the lobby. One
            // that holds other slots only has this slot set back to out.
            request.Info = LobbyCodes.NO_SPACE;
            request.Allowed = false;
        }
        // The received request is turned into the answer, so user, controller, name and id go back
        // as they came.
        request.Address(MessageTypes.LOBBY_HOST_MESSAGE, LobbyMessageFlags.PLAYER_AMOUNT_REQUEST);
        Platform.SendLobbyMessage(request);
    }

    void RecievedJoinPermited(BaseUserInfo host, JoinRequest answer)
    {
        Debug.LogInfo("[PlayerManager] RecievedJoinPermited | From: {0} | Requested: {1} | Allowed: {2}",
            host, answer.UserInfo, answer.Allowed);
        Apply(answer);
    }

    void ResendAllPermits(BaseUserInfo newcomer, LobbyMessage request)
    {
        // A member without slots has nothing to report and stays silent.
        if (Record(Manager.MeCache) is not { } own) return;
        // The lists are made on first use, when the length is null, and then reused, so the loop
        // has to overwrite every entry.
        if (_joinUpdate.Allowed?.Length != own.TotalAllowed) _joinUpdate.MakeLists(own.TotalAllowed);
        for (var controller = 0; controller < own.TotalAllowed; controller++)
        {
            var slot = own.GetAllowed(controller);
            // A requesting slot is sent with its name and id but as not allowed, because only the
            // host's answer grants it.
            var named = slot is Permission.Requesting or Permission.In;
            _joinUpdate.SetAllowed(controller, slot == Permission.In);
            _joinUpdate.SetName(controller, named ? Platform.GetUserName(controller) : null);
            _joinUpdate.SetID(controller, named ? Platform.GetUserOnlineID(controller) : OnlineID.INVALID_ID);
        }
        Platform.SendLobbyMessage(newcomer, _joinUpdate);
    }

    void OnUpdateRecieved(BaseUserInfo sender, JoinUpdate update)
    {
        // The member's own list comes back after a query to everybody. It would turn pending requests into refusals.
        if (sender == Manager.MeCache) return;
        // Without a list the length is null and the comparison false, so nothing runs. Name and ID
        // are expected to be filled whenever Allowed is.
        for (var controller = 0; controller < update.Allowed?.Length; controller++)
            PermissionChanged(sender, controller, update.Allowed[controller], update.Name![controller], null, update.ID![controller]);
    }

    // Pending requests are sent again, because the old host may have left without answering.
    void PlatformEvents_OnLobbyNewHostEvent(BaseUserInfo host)
    {
        // Without a record, no slot shows which controller was asking. The main controller is
        // taken, or else the last one active in the UI, or else 0.
        if (Record(Manager.MeCache) is not { } own)
        {
            var main = Platform.MainController;
            AskAgain(main >= 0 ? main : KZUIInputHandler.Current.Live()?.LastActiveUIPlayer ?? 0, true);
            return;
        }
        for (var controller = 0; controller < own.TotalAllowed; controller++)
            if (own.GetAllowed(controller) is (Permission.Requesting or Permission.Leaving) and var slot)
                AskAgain(controller, slot == Permission.Requesting);
    }

    void PlatformEvents_OnLobbyUserLeftEvent(BaseUserInfo user)
    {
        // The record is looked up again in each round. Once the last held slot is freed the record
        // is gone, the comparison with null is false and the loop ends. For a user who holds only
        // controller 0, that happens before round 1.
        for (var controller = 0; controller < Record(user)?.TotalAllowed; controller++)
            PermissionChanged(user, controller, false, null, null, OnlineID.INVALID_ID);
    }

    void AskAgain(int controller, bool join)
    {
        // Sent directly, because RequestSlot would turn down a slot that is already pending.
        Fill(_joinMessage, controller, join, Platform.GetUserName(controller), Platform.GetUserOnlineID(controller));
        Platform.SendLobbyMessage(_joinMessage);
    }

    /// <summary>
    /// UserInfo and Info are not touched here and remain the caller's concern.
    /// </summary>
    static void Fill(JoinRequest message, int controller, bool allowed, string? name, OnlineID id)
    {
        message.ControllerID = controller;
        message.Allowed = allowed;
        message.Name = name;
        message.ID = id;
    }

    void Apply(JoinRequest answer) =>
        PermissionChanged(answer.UserInfo, answer.ControllerID, answer.Allowed, answer.Name, answer.Info, answer.ID);

    /// <summary>Applies every change of a slot. A user's record exists from the first slot to the last.</summary>
    void PermissionChanged(BaseUserInfo user, int controller, bool allowed, string? name, string? reason, OnlineID onlineID)
    {
        var mine = user == Manager.MeCache;
        var record = Record(user);
        if (record is null && !allowed)
        {
            Debug.LogInfo("[PlayerManager] PermissionChanged: Leave | User: {0}", user);
            // A refusal for somebody else needs no undoing, as no record was made for them.
            if (!mine) return;
            SafeCall.Raise(OnNoRoomForMe);
            LeaveReason = reason;
            Platform.LeaveLobby();
            return;
        }
        // Stays null when the player ids have run out; the slot is then not applied on this
        // machine.
        record ??= AddRecord(user, mine);
        if (record is null) return;

        // False for an unchanged or nonexistent slot, so an answer that arrives twice raises no
        // events the second time.
        if (record.SetAllowed(controller, allowed ? Permission.In : Permission.Out, name, onlineID))
        {
            Debug.LogInfo("[PlayerManager] PermissionChanged: Changed | User: {0} | Cont: {1} | Allow: {2} | Name: {3}",
                user, controller, allowed, name);
            if (mine)
                Manager.LocalBruisers.GetPlayerInfo(controller)?.CurrentState = allowed ? PlayerState.Designing : PlayerState.InActive;
            // Controller 2 of a user has that user's first player id plus 2.
            SafeCall.Raise(OnAllawanceChange, user, record.PlayerID + controller, allowed, onlineID);
            if (allowed) SafeCall.Raise(OnPlayerAllowed, user, record.PlayerID);
        }
        // Checked even when no slot has changed, so a record that was just created for a
        // nonexistent controller is removed again.
        if (record.TotalJoined > 0) return;

        Debug.LogInfo("[PlayerManager] PermissionChanged: Leave | Total: {0} | User: {1}", record.TotalJoined, user);
        // Removed before the event, so that listeners who ask for the player count get the new
        // one.
        _playerAllowance.Remove(user);
        SafeCall.Raise(OnPlayerLeft, user);
        if (mine) Platform.LeaveLobby();
    }

    /// <summary>Creates a user's record; null when no player ids are left.</summary>
    AllowanceCarrier? AddRecord(BaseUserInfo user, bool mine)
    {
        // The local user has the same first id on each machine, while others get the next free
        // block in the local order of arrival.
        var first = mine ? BruiserUtils.PlayerID_Local : FindUnusedPlayerID();
        if (BruiserUtils.PlayerIDNone(first)) return null;
        // Stored before the events, because listeners look up the user's player id in it. The slot
        // itself is set only after both events, when PermissionChanged goes on.
        var record = _playerAllowance[user] = new AllowanceCarrier(first);
        Debug.LogInfo("[PlayerManager] PermissionChanged: Join | User: {0}", user);
        if (mine) SafeCall.Raise(OnMeJoined);
        SafeCall.Raise(OnPlayerJoined, user, first);
        return record;
    }

    int FindUnusedPlayerID()
    {
        // Steps by whole blocks, so that one user's controllers never overlap another's ids. If
        // the first block is taken, the next candidate is PlayerID_Lobby + BlockSize. A block is
        // free again once its record is removed.
        for (var first = BruiserUtils.PlayerID_Lobby; first < BruiserUtils.PlayerID_AI; first += BruiserUtils.BlockSize)
            if (_playerAllowance.Values.All(record => record.PlayerID != first)) return first;
        Debug.LogWarning("[LobbyPlayerManager] Failed to find Free playerID");
        return BruiserUtils.PlayerID_None;
    }
}
