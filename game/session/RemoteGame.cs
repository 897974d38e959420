using KZ.Core;
using KZ.Platform.Lobby;
using Skein.Contexts;

namespace KZ.Networking;

/// <summary>The way into a game that another machine hosts.</summary>
public static class RemoteGame
{
    /// <summary>Takes the players of the member context to a server, behind the loading screen.</summary>
    /// <remarks>The lobby must know the address as the very same text, or the client leaves again when the first round starts.</remarks>
    public static void Join(string address, int port, float leastLoadingTime = 0)
    {
        var lobby = LobbyManager.Instance!.LobbyStates;
        (lobby.IP, lobby.Port) = (address, port);
        lobby.CurrentState = LobbyState.SetStates.Playing;
        if (lobby.SelfState != LobbyState.Game.Wireless) lobby.SelfState = LobbyState.Game.Online;
        NetMemberContext.LocalHostedGame = false;
        Global.Instance.LevelLoadSystem!.WhenCovered(() => Global.Instance.WireManager!.LaunchClient(address, port), leastLoadingTime);
    }
}
