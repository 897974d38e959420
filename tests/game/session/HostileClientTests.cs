/*
 * Sends a host messages that are late, out of order, too many or false, and checks that it
 * refuses, ignores or corrects them. In the first class the constructor starts a host and a round
 * with an honest client of two players, and Dispose checks after a test that this client still
 * plays. ScriptedClient speaks the protocol step by step: its calls chain, Codes records what it
 * hears and Reason why it was sent away. The second class looks at a single false player record on
 * a room's host.
 */
using KZ.Game;
using KZ.Networking.Messages;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Show;
using Skein.Messaging.Messages;
using Skein.Objects;
using Voriz;
using Wire;
using static KZ.Networking.Messaging.MessageCodes;
using static KZ.Show.ScriptedClient;
using static Skein.Messaging.MessageCodes;
using static Skein.Utils.NetJSONKeys;

namespace Tests.game.session;

/// <summary>Attacks of strangers on a dedicated host, while an honest machine plays on.</summary>
public sealed class HostileClientTests : SessionTest
{
    readonly ScriptedClient honest;

    public HostileClientTests()
    {
        Host();
        honest = BeginRound();
        // In a private game, players may stand still for as long as a test takes.
        Model.SetItem(KZ.Networking.Model.KZModelKeys.GAME_SERVER_PRIVATE, new NetInt(1));
    }

    public override void Dispose()
    {
        // Read before the base class takes the session down, but asserted after it, so that the
        // cleaning up happens even when the check fails.
        var playsOn = honest is { Connected: true, Reason: null } && Bruisers.Count(static bruiser => bruiser.Instance != null) == 2;
        base.Dispose();
        Assert.True(playsOn);
    }

    [Fact]
    public void Who_stops_anywhere_on_the_way_in_is_sent_away_a_minute_after_connecting()
    {
        // These stop at different points: some say nothing more after connecting, some announce
        // players without completing them, and one takes back that it is set up.
        ScriptedClient[] stuck =
        [
            new(),
            new ScriptedClient().Knock(),
            Admitted(players: 0).Say(NET_MEMBER_SETUP_STATE, new NetBoolMessage(true)),
            Admitted().Say(NET_MEMBER_PLAYERS, new NetPlayersMessage<NetBruiser>([Player(0)])),
            new ScriptedClient().Say(NET_MEMBER_AUTH_REPLY, Auth()).Deliver(Player(0))
                .Say(NET_CLIENT_ALTERED_VOIP_STATE, new NetChatMessage()),
            new ScriptedClient().Enter().Say(NET_MEMBER_SETUP_STATE, new NetBoolMessage(false)),
        ];
        // Has come in completely and must outlast the deadline that the others miss.
        var whole = new ScriptedClient().Enter();
        Seconds(59.5);
        Assert.All(stuck, static client => Assert.Null(client.Reason));
        // Reaches 62.5 seconds, so the limit is shown to lie between 59.5 and 62.5 seconds.
        Seconds(3);
        Assert.All(stuck, static client => Assert.Equal((Disconnect_Authentication_Failed, 0), (client.Reason, RecordsOf(client))));
        Assert.Null(whole.Reason);
    }

    [Fact]
    public void Who_is_not_admitted_hears_nothing_of_the_game_and_is_not_heard()
    {
        var listener = new ScriptedClient().Knock().Deliver(Player(0)).Load()
            .Say(NET_CLIENT_ALTERED_VOIP_STATE, new NetChatMessage()).Say(NET_CLIENT_PAUSE_STATE_CHANGED, new NetBoolMessage(true));
        Seconds(2);
        // A restart makes the host announce a level and a mode and run through a new round, which
        // gives the listener plenty that it might overhear.
        GameManagerNew.Instance!.OnRestart();
        Until(static () => State == GameManagerNew.GameState.WaitingForClientsToLoad && Wire.NetworkManager.LoadSystem!.IsDone);
        honest.Load();
        UntilRound();
        // Repeats are dropped and the codes sorted by number, so the expected list has to stand in
        // rising order too.
        Assert.Equal([NET_MEMBER_AUTH_REQUEST, NET_NEW_LEVEL_SELECTED, NET_NEW_MODE_SELECTED], listener.Codes.Distinct().Order());
        Assert.Equal(1, RecordsOf(listener));

        // Messages that an honest client sent too early have been kept.
        listener.Say(NET_MEMBER_AUTH_REPLY, Auth());
        Assert.Contains(NET_CATCH_UP_COMPLETE, listener.Codes);
        Assert.NotNull(KZNetUtils.GetPlatform(listener));
        Assert.Equal(3, RecordsOf(listener));
    }

    /// <summary>
    /// Three players where two were announced, one controller twice, and numbers out of range. Cut
    /// to sixteen bits, 65536 would be 0 and so meet the first controller again.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 2)]
    [InlineData(3, 3)]
    [InlineData(0, 65536)]
    [InlineData(-1)]
    public void More_players_than_announced_or_one_controller_twice_are_refused(params int[] controllers)
    {
        var client = Admitted(players: 2).Deliver([.. controllers.Select(static controller => Player(controller))]);
        Assert.Equal(Disconnect_Authentication_Failed, client.Reason);
        // The two are the honest client's; none of the refused players may remain.
        Assert.Equal(2, Bruisers.Count);
    }

    [Fact]
    public void A_drop_is_not_served_and_a_clean_up_takes_only_figures_of_nobody()
    {
        var left = new ScriptedClient().Enter().Load();
        // A figure that belongs to no player and is not run by the computer, which makes it the
        // one the clean-up may take.
        NetworkServer.Spawn(KZNetUtils.LoadPlayerPrefab()!.Instantiate(Vector3.UnitY)!);
        var computers = KZNetUtils.LoadPlayerPrefab()!.Instantiate(Vector3.One)!;
        computers.Get<Actor>()!.ControlledBy = Actor.ControlledTypes.AI;
        NetworkServer.Spawn(computers);
        var before = Find.All<Body>().Count;
        left.Say(NET_SPAWN_OBJECT, new NetSpawnObjectMessage(0, Vector3.UnitY, false))
            .Say(NET_SPAWN_ACTOR, new NetSpawnObjectMessage(8, Vector3.UnitY, false));
        Assert.Equal(before, Find.All<Body>().Count);
        left.Say(NET_CLIENT_REQUEST_IMMEDIATE_CLEANUP);
        // The honest client's two and the computer's figure are left. The client that joined late
        // has no figure in this round.
        Assert.Equal(3, Actor.CachedActors.Count);
    }

    [Theory]
    [InlineData(NET_CLIENT_ALTERED_VOIP_STATE)]
    [InlineData(NET_SCENE_CLIENT_LOADED)]
    [InlineData(NET_CATCH_UP_REQUEST)]
    public void Nonsense_is_ignored_and_the_tenth_ends_the_connection(short code)
    {
        // A controller number of 32, a scene that is not being played, and a request sent without
        // a message.
        MessageBase? nonsense = code switch
        {
            NET_CLIENT_ALTERED_VOIP_STATE => new NetChatMessage { Controller = 32, Value = true },
            NET_SCENE_CLIENT_LOADED => new NetSceneMessage("Elsewhere"),
            _ => null,
        };
        var client = new ScriptedClient().Enter();
        // Clears what was heard on the way in, so the codes checked below can only be answers to
        // the nonsense.
        client.Forget();
        // Nine are borne in silence; the tenth, sent after the connection has been found intact,
        // costs the client its records.
        for (var i = 0; i < 9; i++) client.Say(code, nonsense);
        Assert.Empty(client.Codes);
        Steps(2);
        Assert.True(client.Connected);
        client.Say(code, nonsense);
        Steps(2);
        Assert.Equal(0, RecordsOf(client));
    }

    /// <summary>
    /// Announces a number of players but delivers none, so the caller decides what follows.
    /// </summary>
    static ScriptedClient Admitted(int players = 1) => new ScriptedClient().Knock().Say(NET_MEMBER_AUTH_REPLY, Auth(players));
}

/// <summary>On a room's host, where no colour master overwrites what a client claims.</summary>
public sealed class HostileRecordTests : SessionTest
{
    [Fact]
    public void What_only_the_server_may_say_of_a_bruiser_is_replaced_and_what_is_too_long_is_cut()
    {
        Host(HostKind.Room);
        // Claims what is the server's to decide, such as connection, identity and life, together
        // with a colour that is not a number and an unknown voice.
        var claimed = new NetBruiser(1, new NetCostume(), new Colour(float.NaN, 0, 0), Colour.White, 9999, NetPlayer.PlayerType.AI)
        {
            ConnectionId = 0,
            IdentityId = new NetworkInstanceId(3),
            Alive = true,
            GameOver = true,
            Costume = { Name = "a\r\n" + new string('b', 30_000), Voice = (Actor.Voice)(-4) },
        };
        var client = new ScriptedClient().Knock().Say(NET_MEMBER_AUTH_REPLY, Auth()).Deliver(claimed);

        // The host's own player stands first, the claimed one after it.
        var kept = Bruisers[1];
        // The connection id is that of the real connection, not the claimed 0, and the identity
        // and both flags are back at their defaults.
        Assert.Equal((client.connectionId, default, false, false), (kept.ConnectionId, kept.IdentityId, kept.Alive, kept.GameOver));
        Assert.Equal((NetPlayer.PlayerType.Player, 1, KZNetUtils.GetCrewColour(1)), (kept.playerType, kept.CrewId, kept.PrimaryColor));
        // The line break goes and the name is cut to 64 characters, one a and 63 b; the voice
        // falls back to the default.
        Assert.Equal(("a" + new string('b', 63), default), (kept.Costume.Name, kept.Costume.Voice));
    }
}
