using KZ.Platform.Lobby.Messages;
using KZ.UI.Bruisers;
using Lumbervane.Platform.Systems.User;
using LV.CorePlatform;

namespace KZ.Platform.Lobby;

/// <summary>Would send the local players' choices to a lobby. It has no messages to send.</summary>
/// <remarks>Lobby messages carry no choices. Between machines the choices are sent through a room.</remarks>
public sealed class LocalBruiserMessageSender : LobbyPart
{
    readonly BruiserInfoMesssage[] _bruiserMessages = [];

    public void SendCostumes()
    {
        for (var player = 0; player < _bruiserMessages.Length; player++) SendCostume(player);
    }

    /// <summary>Sends the message of a local player who holds a slot.</summary>
    public void SendCostume(int playerID)
    {
        if (IsIn(playerID)) Broadcast(playerID);
    }

    /// <summary>Answers the request of another member.</summary>
    public void SendCostumes(BaseUserInfo user, LobbyMessage request)
    {
        if (user == Manager.MeCache) return;
        for (var player = 0; player < _bruiserMessages.Length; player++)
            if (IsIn(player)) Platform.SendLobbyMessage(user, _bruiserMessages[player]);
    }

    // Handlers for the events of the trackers and the pool; nothing subscribes them.
    public void ColourChange(LocalPlayerInfomationCache player, int old) => Broadcast(player.PlayerID);
    public void CostumeChange(LocalPlayerInfomationCache player, int old) => Broadcast(player.PlayerID);
    public void StateChange(LocalPlayerInfomationCache player, BruiserUtils.PlayerState old) => Broadcast(player.PlayerID);
    public void OnTeamChange(LocalPlayerInfomationCache player, int old) => Broadcast(player.PlayerID);

    public void OnAllawanceChange(BaseUserInfo user, int playerID, bool allowed, OnlineID id)
    {
        if (allowed && BruiserUtils.PlayerIDLocal(playerID)) Broadcast(playerID);
    }

    public void OnCostumePoolLoaded()
    {
        for (var player = 0; player < _bruiserMessages.Length; player++) Broadcast(player);
    }

    bool IsIn(int playerID) => Manager.Players.GetPermission(Manager.MeCache, playerID) == Permission.In;

    void Broadcast(int playerID)
    {
        if (_bruiserMessages.ElementAtOrDefault(playerID) is { } message) Platform.SendLobbyMessage(message);
    }
}
