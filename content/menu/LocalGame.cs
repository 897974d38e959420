using KZ.Core;
using KZ.Platform.Lobby;
using Skein.Components.Server;
using Skein.Contexts;

namespace KZ.Content;

/// <summary>The shortest way into a game on this machine, for the plain menu, tests, show scenes and measurements.</summary>
public static class LocalGame
{
    /// <summary>Launches a host without a socket and changes to a stage.</summary>
    public static void Start(string stage)
    {
        LobbyManager.Instance!.LobbyStates.SelfState = LobbyState.Game.Local;
        NetMemberContext.LocalHostedGame = true;
        Global.Instance.WireManager!.LaunchHost();
        Global.Instance.WireManager.Get<NetServerSceneManager>()!.ChangeScene(stage);
    }
}
