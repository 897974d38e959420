using KZ.Core;
using KZ.Platform.Lobby;
using Skein.Contexts;
using Wire;

namespace KZ.Networking;

/// <summary>Joins a game that another machine hosts.</summary>
public static class RemoteGame
{
    /// <summary>Connects to a server with the players of the member context, behind the loading screen.</summary>
    /// <remarks>The lobby must hold exactly the same address text, or the client leaves again when the first round starts.</remarks>
    public static void Join(string address, int port, float leastLoadingTime = 0, ConnectionConfig? timing = null)
    {
        var lobby = LobbyManager.Instance!.LobbyStates;
        (lobby.IP, lobby.Port) = (address, port);
        lobby.CurrentState = LobbyState.SetStates.Playing;
        if (lobby.SelfState != LobbyState.Game.Wireless) lobby.SelfState = LobbyState.Game.Online;
        NetMemberContext.LocalHostedGame = false;
        Global.Instance.LevelLoadSystem!.WhenCovered(() => Global.Instance.WireManager!.LaunchClient(address, port, timing), leastLoadingTime);
    }
}
