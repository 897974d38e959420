/*
 * Keeps a table of which local user took each slot, and takes players out when their account goes
 * away. LocalBruiserTaken fills the table while this machine is outside a lobby, and
 * ControllerOwnerChanged reads it to decide whether a sign-out concerns a player. Both a sign-out
 * and a lost online permission end a running online match through EndOnlineMatch.
 */
using KZ.Platform.Lobby.Messages;
using LV.CorePlatform;
using Skein.Components.Client;
using Skein.Utils;
using Wire;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.Platform.Lobby;

/// <summary>Links local players to the platform's accounts: a player who signs out, or may no longer go online, is removed.</summary>
public sealed class LocalAccountManager : LobbyPart
{
    const int Nobody = -1;

    /// <summary>
    /// Indexed by slot, holding a local user ID or Nobody. It is empty until OnCreated, so Has
    /// rejects every slot before then.
    /// </summary>
    int[] _lockedBruisers = [];

    /// <summary>Assigns the players of all controllers to one local user; -1 for none.</summary>
    public void ForceAllTo(int id) => Array.Fill(_lockedBruisers, id);

    public override void ClearData() => ForceAllTo(Nobody);

    public void KickLocalPlayer(int slot)
    {
        var inLobby = Manager.Players.IAmIn();
        if (inLobby) Manager.Players.RequestSlot(slot, join: false);
        else Manager.ColourLocker.ForceColourRequest(slot, ColourChange.Clear, 0);
        // Outside a lobby the player is set inactive directly; inside one this happens only while
        // the own state is the local game, and otherwise the slot request stands alone.
        if (!inLobby || Manager.LobbyStates.SelfState == LobbyState.Game.Local)
            Manager.LocalBruisers.GetPlayerInfo(slot)?.CurrentState = PlayerState.InActive;
        EndOnlineMatch("ONLINE_LOCAL_BRUISER_PROFILE_CHANGED" + ":" + Platform.GetUserName(slot));
    }

    protected override void OnCreated()
    {
        _lockedBruisers = new int[Platform.MaxLocalPlayers];
        // A new array holds zeros, which would count as assigned to user 0, so it is filled with
        // Nobody before any event can arrive.
        ClearData();
        PlatformEvents.OnOnlineAllowedChangeEvent += PlatformPermissionChanged;
        PlatformEvents.OnLocalUserChanged += ControllerOwnerChanged;
        LocalBruiserSetupTracker.OnStateChange += LocalBruiserTaken;
    }

    protected override void OnDestroyed()
    {
        PlatformEvents.OnOnlineAllowedChangeEvent -= PlatformPermissionChanged;
        PlatformEvents.OnLocalUserChanged -= ControllerOwnerChanged;
        LocalBruiserSetupTracker.OnStateChange -= LocalBruiserTaken;
    }

    static void EndOnlineMatch(string reason)
    {
        // Does nothing without an active client or in a local game, so callers need not check for
        // a match first.
        if (!NetworkClient.active || NetUtils.IsLocalGame) return;
        NetworkManager.Shutdown();
        NetClientExit.ForceClientDisconnectedEvent(reason);
    }

    void PlatformPermissionChanged(int slot, int localuserID, bool allowed)
    {
        if (allowed) return;
        EndOnlineMatch("ONLINE_PERMISSION_LOST");
        if (Manager.Players.IAmIn()) Manager.Players.RequestSlot(slot, join: false);
    }

    void ControllerOwnerChanged(int slot, int localuserID, bool joined)
    {
        // A slot that holds Nobody is ignored: with [3, -1], a sign-out at slot 0 kicks, and one
        // at slot 1 does nothing.
        if (!joined && Has(slot) && _lockedBruisers[slot] != Nobody) KickLocalPlayer(slot);
    }

    void LocalBruiserTaken(LocalPlayerInfomationCache player, PlayerState old)
    {
        if (Manager.Players.IAmIn() || !Has(player.PlayerID)) return;
        _lockedBruisers[player.PlayerID] = player.CurrentState == PlayerState.InActive ? Nobody : Platform.UserLocalID(player.PlayerID);
    }

    bool Has(int slot) => slot >= 0 && slot < _lockedBruisers.Length;
}
