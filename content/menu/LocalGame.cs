using Costumes;
using KZ.Config;
using KZ.Core;
using KZ.Data;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Online;
using KZ.Platform.Lobby;
using Skein.Contexts;
using Skein.Objects;
using Voriz;

namespace KZ.Content;

/// <summary>The shortest way into a match on this machine, for tests, show scenes and measurements.</summary>
public static class LocalGame
{
    /// <summary>Adds a player to the next match, in the colour of its number. Without a crew it gets one of its own.</summary>
    public static NetBruiser Enter(int controller, int? crew = null)
    {
        var colours = ColorCacheHandler.GetColourAtIndex(controller);
        var costume = new NetCostume(new CostumeSaveEntry()) { Voice = (Actor.Voice)controller };
        var player = new NetBruiser(controller, costume, colours.PlayerColour, colours.CostumeColour, crew ?? controller, NetPlayer.PlayerType.Player);
        return NetMemberContext.AddPlayer(controller, player)!;
    }

    /// <summary>Adds players from 0 up, spread over some crews; without their number each gets a crew of its own.</summary>
    public static void EnterMany(int players, int? crews = null)
    {
        for (var player = 0; player < players; player++) Enter(player, player % crews);
    }

    /// <summary>Starts a match on one stage in one mode. If no player has been added, player 0 plays alone.</summary>
    public static void Start(string stage, GameModeEnum mode = GameModeEnum.Libre, int wins = 3, int seconds = 300, int score = 0) =>
        Start(KZConfigLoader.CreateRotationConfig([stage], mode, wins, random: false, seconds, score));

    /// <summary>Launches a host without a socket, and gives it a rotation as the menus do.</summary>
    public static void Start(RotationConfig rotation)
    {
        if (NetMemberContext.PlayerCount == 0) Enter(0);
        LobbyManager.Instance!.LobbyStates.SelfState = LobbyState.Game.Local;
        NetMemberContext.LocalHostedGame = true;
        GameManagerNew.WhenCreated(manager => manager.ChangeRotationConfig(rotation, 0));
        Global.Instance.WireManager!.LaunchHost();
    }

    /// <summary>Launches a host as a room does, on the saved port. It waits for all machines and players; both numbers include its own.</summary>
    public static void StartForRoom(RotationConfig rotation, int machines, int players)
    {
        KZConexionDirecta.PrepararAnfitrion();
        KZConexionDirecta.ExpectRoom(machines, players, KZConexionDirecta.Puerto);
        LobbyManager.Instance!.LobbyStates.CurrentState = LobbyState.SetStates.Playing;
        GameManagerNew.WhenCreated(manager => manager.ChangeRotationConfig(rotation, 0));
        Global.Instance.WireManager!.LaunchHost();
    }

    /// <summary>Keeps the next server from starting a match, for code that wants a bare session in a scene of its own.</summary>
    public static void NoMatch() => GameManagerNew.WhenCreated(static manager => manager.Enabled = false);
}
