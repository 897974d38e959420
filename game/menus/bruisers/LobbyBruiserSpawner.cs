/*
 * Turns lobby permissions into spawn requests for the menu's manager. Enabling and starting
 * rebuild all points from the lobby's slots; in between, each permission change spawns or despawns
 * a single player. Disabling unsubscribes and frees the points.
 */
using KZ.Platform.Lobby;
using KZ.UI.Bruisers;
using Lumbervane.Platform.Systems.User;
using LV.CorePlatform;

namespace KZ.UI.Lobby;

/// <summary>Gives a spawn point of the menu to every player who has a slot in the lobby.</summary>
public sealed class LobbyBruiserSpawner : Component
{
    public BruiserMenuManager _bruiserManager = null!;

    public void RefreshSpawns()
    {
        _bruiserManager.ClearPositions();
        if (LobbyParts.Players.Live() is not { } players) return;
        for (var users = players.GetPlayerEnumer(); users.MoveNext();)
        {
            var slots = users.Current.Value;
            // A user's ids run on from slots.PlayerID: if that is 16, controller 2 is player 18.
            // Slots with any permission other than In are passed over.
            for (var controller = 0; controller < slots.TotalAllowed; controller++)
                if (slots.GetAllowed(controller) == Permission.In) SpawnBruiserFor(slots.PlayerID + controller);
        }
    }

    public void SpawnBruiserFor(int playerID)
    {
        var team = BruiserUtils.PlayerIDLobby(playerID)
            ? LobbyParts.Remote.Live()?.GetPlayerInfo(playerID)?.TeamIndex
            : LobbyParts.Local.Live()?.GetPlayerInfo(playerID)?.TeamIndex;
        // A player whose details can't be found is placed as team 0.
        _bruiserManager.SpawnBruiser(playerID, team ?? 0);
    }

    protected override void OnEnabled()
    {
        LobbyPlayerManager.OnAllawanceChange += OnAllawanceChange;
        RefreshSpawns();
    }

    protected override void OnStarted() => RefreshSpawns();

    protected override void OnDisabled()
    {
        LobbyPlayerManager.OnAllawanceChange -= OnAllawanceChange;
        // The manager may already be destroyed when this runs, hence the check.
        _bruiserManager.Live()?.ClearPositions();
    }

    void OnAllawanceChange(BaseUserInfo user, int playerID, bool allowed, OnlineID id)
    {
        if (allowed) SpawnBruiserFor(playerID);
        else _bruiserManager.DespawnBruiser(playerID);
    }
}
