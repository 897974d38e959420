using KZ.Content;
using KZ.Core;
using KZ.Platform.Lobby;
using Skein.Contexts;
using Skein.Model;
using Wire;

namespace Tests.game.net;

/// <summary>A process with its global object, ready to host.</summary>
public abstract class NetTest : GameTest
{
    protected static Skein.NetworkManager Manager => Global.Instance.WireManager!;
    protected static NetModel Model => Global.Instance.Model!;

    /// <summary>Starts a host without a socket, its own client included.</summary>
    protected static void StartHost()
    {
        NetMemberContext.LocalHostedGame = true;
        LocalGame.NoMatch();
        Manager.LaunchHost();
        Seconds(1.2);
        Assert.True(NetworkServer.localClientActive && ClientScene.ready);
    }

    /// <summary>Lets the host's changes go out, as in a game for a room.</summary>
    protected static void OpenRoom() => LobbyManager.Instance!.LobbyStates.SelfState = LobbyState.Game.Wireless;
}
