using Costumes;
using KZ.Data;
using KZ.Platform.Lobby.Messages;
using KZ.UI.Bruisers;
using LV.CorePlatform;

namespace KZ.Platform.Lobby;

/// <summary>Prevents two players from having the same colour. In a lobby the host decides, at one machine this component does.</summary>
/// <remarks>All colours become free when the costume pool has loaded.</remarks>
public sealed class LobbyColourLocker : LobbyPart
{
    /// <summary>A colour's entry, with its holder.</summary>
    public sealed class ColourLock
    {
        public BaseUserInfo User { get; private set; } = BaseUserInfo.Nobody;

        /// <summary>The holder's controller; -1 while the colour is free.</summary>
        public int Controller { get; private set; } = -1;

        public bool Locked => Controller >= 0;

        public void Lock(BaseUserInfo user, int controller) => (User, Controller) = (user, controller);
        public void Unlock() => Lock(BaseUserInfo.Nobody, -1);
        public bool LockedTo(BaseUserInfo user, int controller) => Locked && User == user && Controller == controller;

        /// <summary>Copies another entry's holder; true when that is a change.</summary>
        public bool Copy(ColourLock other)
        {
            var changed = User != other.User || Controller != other.Controller;
            Lock(other.User, other.Controller);
            return changed;
        }
    }

    readonly List<ColourLock> _colourLocks = [];
    readonly ColourChangeRequestMsg _messageRequest = new();
    readonly ColourUpdateMessage _messageUpdate = new();

    /// <summary>Requests a colour from the host. Always false, because the answer comes later.</summary>
    public bool RequestColour(int controller, int colourID)
    {
        Ask(controller, ColourChange.Request, colourID);
        return false;
    }

    /// <summary>Requests the colour that is a number of free ones further on, or back.</summary>
    public void RequestNextColour(int controller, int change) => Ask(controller, ColourChange.Move, change);

    public void RequestFree(int controller) => Ask(controller, ColourChange.Clear, _messageRequest.ColourID);

    /// <summary>Changes the colour of a local controller at once, without asking a host, and updates the player's record.</summary>
    public void ForceColourRequest(int controllerID, ColourChange change, int value)
    {
        var me = Manager.MeCache;
        if (Decide(me, controllerID, change, value) is { } colour) Apply(me, controllerID, change, colour);
    }

    /// <summary>The colour that a player holds; -1 for none.</summary>
    public int GetCurrentColour(BaseUserInfo user, int controller)
    {
        for (var colour = 0; colour < _colourLocks.Count; colour++)
            if (_colourLocks[colour].LockedTo(user, controller)) return colour;
        return -1;
    }

    /// <summary>A random colour, of all or of the free ones; the fallback when there is none.</summary>
    public int GetRandomColour(bool freeonly, int fallback)
    {
        var eligible = Enumerable.Range(0, _colourLocks.Count).Where(colour => !freeonly || IsFree(colour)).ToList();
        return eligible.Count > 0 ? Dice.Shared.Pick(eligible) : fallback;
    }

    /// <summary>The colour a number of steps from a start, but never past it. Without a start or a step, a random one.</summary>
    public int GetNextColour(int start, int change, bool freeonly = true)
    {
        if (!Exists(start) || change == 0) return GetRandomColour(freeonly, start);
        var direction = Math.Sign(change);
        var colour = start;
        while (change != 0)
        {
            colour = BruiserUtils.TeamLoop(colour + direction, _colourLocks.Count);
            if (colour == start) break;
            if (!freeonly || IsFree(colour)) change -= direction;
        }
        return colour;
    }

    /// <summary>Without effect, and always 0: no colour is assigned without the host's decision.</summary>
    public int ManualAssignColour(BaseUserInfo user, int controller, int colour) => 0;

    public void ClearLocks()
    {
        foreach (var colour in _colourLocks) colour.Unlock();
    }

    public override void ClearData() => ClearLocks();

    protected override void OnCreated()
    {
        LobbyPostBox.AddClientEvent<ColourChangeRequestMsg>(LobbyMessageFlags.LOBBY_COLOUR_REQUEST, RecievedColourRequest);
        LobbyPostBox.AddHostEvent<ColourChangeRequestMsg>(LobbyMessageFlags.LOBBY_COLOUR_REQUEST, ColourChanged);
        LobbyPostBox.AddHostEvent<ColourUpdateMessage>(LobbyMessageFlags.LOBBY_COLOUR_UPDATE, ColourUpdate);
        PlatformEvents.OnLobbyUserLeftEvent += ClearUserLock;
        LobbyPlayerManager.OnPlayerJoined += SendAllLocks;
        LobbyPlayerManager.OnMeJoined += OnMeJoinSendColorRequest;
    }

    protected override void OnStarted()
    {
        CostumePool.OnPoolLoaded += CreateColourLocks;
        CreateColourLocks();
    }

    protected override void OnDestroyed()
    {
        LobbyPostBox.RemoveClientEvent<ColourChangeRequestMsg>(LobbyMessageFlags.LOBBY_COLOUR_REQUEST, RecievedColourRequest);
        LobbyPostBox.RemoveHostEvent<ColourChangeRequestMsg>(LobbyMessageFlags.LOBBY_COLOUR_REQUEST, ColourChanged);
        LobbyPostBox.RemoveHostEvent<ColourUpdateMessage>(LobbyMessageFlags.LOBBY_COLOUR_UPDATE, ColourUpdate);
        PlatformEvents.OnLobbyUserLeftEvent -= ClearUserLock;
        LobbyPlayerManager.OnPlayerJoined -= SendAllLocks;
        LobbyPlayerManager.OnMeJoined -= OnMeJoinSendColorRequest;
        CostumePool.OnPoolLoaded -= CreateColourLocks;
    }

    bool Exists(int colour) => colour >= 0 && colour < _colourLocks.Count;
    bool IsFree(int colour) => Exists(colour) && !_colourLocks[colour].Locked && !IsWornInRoom(colour);

    /// <summary>Whether a player in the room has the colour. The machines of a room share no locks, but see each other's players.</summary>
    bool IsWornInRoom(int colour)
    {
        for (var i = 0; Manager.OnlineBruisers.GetActiveBruiser(i) is { } player; i++)
            if (player.Colour == colour) return true;
        return false;
    }

    void CreateColourLocks()
    {
        _colourLocks.Clear();
        Grow(ColorCacheHandler.TotalColoursAvailable);
    }

    void Grow(int count)
    {
        while (_colourLocks.Count < count) _colourLocks.Add(new ColourLock());
    }

    void Ask(int controller, ColourChange change, int value)
    {
        _messageRequest.UserInfo = Manager.MeCache;
        _messageRequest.ControllerID = controller;
        _messageRequest.ColourEffect = change;
        _messageRequest.ColourID = value;
        Platform.SendLobbyMessage(_messageRequest);
    }

    /// <summary>The colour that a request leads to; null for an unknown kind of request.</summary>
    int? Decide(BaseUserInfo user, int controller, ColourChange change, int value)
    {
        var current = GetCurrentColour(user, controller);
        return change switch
        {
            ColourChange.Clear => value,
            ColourChange.Request when IsFree(value) || (Exists(value) && value == current) => value,
            // Goes on to the next colour: everybody starts with the same one, and a random one may be a special skin.
            ColourChange.Request when IsWornInRoom(value) => GetNextColour(value, 1),
            ColourChange.Request => GetRandomColour(true, current),
            ColourChange.Move => GetNextColour(current, value),
            _ => null,
        };
    }

    // Applies a decision of the host. An earlier holder of the colour loses it.
    void Apply(BaseUserInfo user, int controller, ColourChange change, int colour)
    {
        if (GetCurrentColour(user, controller) is >= 0 and var held) _colourLocks[held].Unlock();
        if (change == ColourChange.Clear || !Exists(colour)) return;
        _colourLocks[colour].Lock(user, controller);
        if (user == Manager.MeCache) Manager.LocalBruisers.GetPlayerInfo(controller)?.ColourIndex = colour;
    }

    void RecievedColourRequest(BaseUserInfo sender, ColourChangeRequestMsg request)
    {
        if (request.UserInfo != sender) return;
        if (Decide(sender, request.ControllerID, request.ColourEffect, request.ColourID) is not { } colour) return;
        request.ColourID = colour;
        request.Address(MessageTypes.LOBBY_HOST_MESSAGE, LobbyMessageFlags.LOBBY_COLOUR_REQUEST);
        ColourChanged(sender, request);
        Platform.SendLobbyMessage(request);
    }

    void ColourChanged(BaseUserInfo host, ColourChangeRequestMsg answer) =>
        Apply(answer.UserInfo, answer.ControllerID, answer.ColourEffect, answer.ColourID);

    void ColourUpdate(BaseUserInfo host, ColourUpdateMessage update)
    {
        // Members send their table to everybody who joins, and a newcomer's may be older than the host's own.
        if (Platform.IsLobbyHost) return;
        Grow(update.Total);
        for (var colour = 0; colour < _colourLocks.Count; colour++) _colourLocks[colour].Copy(update.GetData(colour));
    }

    void ClearUserLock(BaseUserInfo user)
    {
        foreach (var colour in _colourLocks)
            if (colour.User == user) colour.Unlock();
    }

    void SendAllLocks(BaseUserInfo user, int firstPlayerID)
    {
        _messageUpdate.UpdateColourLocks(_colourLocks);
        Platform.SendLobbyMessage(user, _messageUpdate);
    }

    void OnMeJoinSendColorRequest()
    {
        if (Manager.LocalBruisers.GetPlayerInfo(Manager.Players.GetPlayerID(Manager.MeCache)) is { } first)
            RequestColour(BruiserUtils.PlayerToController(first.PlayerID), first.ColourIndex);
    }
}
