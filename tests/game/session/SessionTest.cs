using KZ.Config;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Components.Server;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Online;
using KZ.Platform.Lobby;
using KZ.Show;
using Skein.Components.Server;
using Skein.Config;
using Skein.Utils;
using Tests.game.net;
using Wire;

namespace Tests.game.session;

/// <summary>The whole game as a host of other machines; it plays melee on the arena.</summary>
public abstract class SessionTest : NetTest
{
    public enum HostKind { Room, Dedicated }

    readonly List<Guest> guests = [];

    protected int Port { get; } = RawPeer.FreePort();

    protected static KZServerMemberManager Members => Manager.Get<KZServerMemberManager>()!;
    protected static NetServerSceneManager Barrier => Manager.Get<NetServerSceneManager>()!;
    protected static GameManagerNew.GameState? State => GameManagerNew.Instance.Live()?.CurrentState;
    protected static List<NetBruiser> Bruisers => NetUtils.GetPlayers<NetBruiser>();
    protected static int[] MemberIds => [.. NetUtils.GetMembers().Select(static member => member.ConnectionId)];

    /// <summary>Opens a host and steps until it stands on its first stage. A room's host brings one player.</summary>
    protected void Host(HostKind kind = HostKind.Dedicated, string password = "", params string[] options)
    {
        if (kind == HostKind.Dedicated)
        {
            string[] door = password.Length > 0 ? ["-serverpassword", password] : [];
            Restart(["-server", "-port", $"{Port}", .. door, .. options]);
        }
        else
        {
            OpenRoom();
            LobbyManager.Instance!.LobbyStates.CurrentState = LobbyState.SetStates.Playing;
            LocalGame.Enter(0);
            Skein.NetworkManager.OnServerPreLoad += () =>
                Skein.NetworkManager.NetServerConfig = new ServerConfig { ServerPort = Port, Password = password };
            Manager.LaunchHost();
        }
        Until(() => Scenes.Active.Name == Arena.Key && Wire.NetworkManager.LoadSystem!.IsDone
            && (kind == HostKind.Dedicated || Bruisers.Count > 0));
    }

    /// <summary>Opens a room, and steps until it waits for guests on a stage.</summary>
    protected void HostRoomOn(string stage, GameModeEnum mode = GameModeEnum.Melee, int seconds = 120, int wins = 9)
    {
        // The game says so before the launch, too: the server's components ask when they are made.
        KZConexionDirecta.AnfitrionEnRed = true;
        Host(HostKind.Room);
        GameManagerNew.Instance!.ChangeRotationConfig(
            KZConfigLoader.CreateRotationConfig([stage], mode, 1, random: false, seconds, wins), 0);
        Until(() => Scenes.Active.Name == stage && Wire.NetworkManager.LoadSystem!.IsDone);
    }

    /// <summary>Opens a room on a stage, lets a second machine with two players in, and steps until the round runs.</summary>
    protected Guest BeginRoomOn(string stage, int seconds = 120, params string[] options)
    {
        HostRoomOn(stage, seconds: seconds);
        var guest = Join(["-players", "2", .. options]);
        Live(static () => State == GameManagerNew.GameState.Active);
        return guest;
    }

    /// <summary>Lets a scripted machine with so many players in, and steps until their round runs.</summary>
    protected static ScriptedClient BeginRound(int players = 2)
    {
        var client = new ScriptedClient().Enter(players).Load();
        UntilRound();
        return client;
    }

    /// <summary>Starts a second process that joins.</summary>
    protected Guest Join(params string[] options)
    {
        guests.Add(new Guest("join", Port, options));
        return guests[^1];
    }

    /// <summary>Frames here and on the guests until something holds.</summary>
    protected void Live(Func<bool> until, [System.Runtime.CompilerServices.CallerArgumentExpression(nameof(until))] string what = "") =>
        Assert.True(Guest.Live(until, 40, guests), $"Never: {what}\n{string.Join('\n', guests.SelectMany(static guest => guest.Lines))}");

    /// <summary>A machine that joins now has as many things as this one, each in the same place.</summary>
    protected Guest AssertSeenByLateJoiner(float within = 0.3f)
    {
        var late = Join();
        Live(() => late.Places.Any());
        Assert.Equal(JoinScene.Places().Count(), late.Places.Count());
        Assert.All(JoinScene.Places().Zip(late.Places), pair =>
            Assert.True(Vector3.Distance(pair.First, pair.Second) < within, $"{pair}"));
        return late;
    }

    /// <summary>How many records of any kind the model has of a connection.</summary>
    protected static int RecordsOf(NetworkConnection client) =>
        NetUtils.GetConnections().Count(entry => entry.Value == client) + MemberIds.Count(id => id == client.connectionId)
        + NetUtils.GetPlayers<NetBruiser>(client.connectionId).Count
        + NetUtils.GetCollection<NetPlatform>(KZModelKeys.NET_PLATFORMS, client.connectionId).Count
        + NetUtils.GetCollection<NetChat>(KZModelKeys.NET_CHAT, client.connectionId).Count;

    public override void Dispose()
    {
        guests.ForEach(static guest => guest.Dispose());
        base.Dispose();
    }
}
