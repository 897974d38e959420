using KZ.Platform.Lobby.Messages;

namespace KZ.Platform.Lobby;

/// <summary>The part that would tell a lobby of the local players' choices. It is given no messages, so it sends nothing.</summary>
/// <remarks>Those messages carry no choices and nobody reads them; between machines the choices travel through a room.</remarks>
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
        if (_bruiserMessages.ElementAtOrDefault(playerID) is not { } message) return;
        if (Manager.Players.GetPermission(Manager.MeCache, playerID) == Permission.In) Platform.SendLobbyMessage(message);
    }
}
