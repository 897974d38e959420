/*
 * Plays the admission of clients to a hosted server: who gets a seat, who is turned away with
 * which reason, how long an answer has to wait and what a leaving member gives back. A test starts
 * a server, lets scripted clients knock, answer the authentication request and deliver their
 * players, then lets time pass with Seconds or Until and reads Reason, MemberIds or Bruisers.
 * Connection ids count up from 1 in the order of arrival, with 0 for a room's own host, so the
 * order in which clients are made matters. Seats are counted in players, not connections: a client
 * announces a number first and may bring the players later or not at all.
 */
using KZ.Data;
using KZ.Networking;
using KZ.Networking.Components.Server;
using KZ.Networking.Messages;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Online;
using KZ.Show;
using Skein.Messaging.Messages;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Tests.game.net;
using static KZ.Networking.Messaging.MessageCodes;
using static Skein.Messaging.MessageCodes;
using static Skein.Utils.NetJSONKeys;

namespace Tests.game.session;

public class AdmissionTests : SessionTest
{
    const string Password = "Secret";

    /// <summary>
    /// The rows walk along the limit of 8 seats: 6 present + 0 reserved + 2 announced fits, a sum
    /// of 9 does not. An announced -1 must not count as room gained, nor int.MaxValue wrap the sum
    /// round to a negative one. Passwords must match in case and trailing space. Versions must be
    /// equal to the last 1e-9, and NaN, for which every ordered comparison is false, must not slip
    /// through. In the last row the version differs too, yet the client's own failed checks are
    /// what it is told.
    /// </summary>
    [Theory]
    [InlineData(6, 0, 2, Password, 0, true, null)]
    [InlineData(6, 0, 3, Password, 0, true, Disconnect_Server_Full)]
    [InlineData(6, 2, 1, Password, 0, true, Disconnect_Server_Full)]
    [InlineData(6, 2, 0, Password, 0, true, null)]
    [InlineData(0, 0, -1, Password, 0, true, Disconnect_Server_Full)]
    [InlineData(1, 1, int.MaxValue, Password, 0, true, Disconnect_Server_Full)]
    [InlineData(0, 0, 1, "SECRET", 0, true, Disconnect_Password_Incorrect)]
    [InlineData(0, 0, 1, "Secret ", 0, true, Disconnect_Password_Incorrect)]
    [InlineData(0, 0, 1, "", 0, true, Disconnect_Password_Incorrect)]
    [InlineData(0, 0, 1, Password, 1e-9, true, Disconnect_Version_Mismatch)]
    [InlineData(0, 0, 1, Password, double.NaN, true, Disconnect_Version_Mismatch)]
    [InlineData(0, 0, 1, Password, 1, false, Disconnect_Authentication_Failed)]
    public void A_newcomer_is_admitted_or_told_why_not(
        int present, int reserved, int announced, string password, double versionOffset, bool ownChecks, string? reason)
    {
        Host(password: Password);
        new ScriptedClient().Enter(present, Password);
        // The AI bruiser takes no seat: with it the first row would come to 9, and yet the
        // newcomer is admitted.
        NetUtils.Model!.Add(NetModelKeys.NET_PLAYERS, new NetBruiser { playerType = NetPlayer.PlayerType.AI });
        // This client announces players and never delivers them, so its seats are held by the
        // announcement alone.
        new ScriptedClient().Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth(reserved, Password));

        var auth = ScriptedClient.Auth(announced, password);
        auth.Version = auth.Version + versionOffset;
        auth.ClientAuthPassed = ownChecks;
        // The debug message is expected in every row, so a refused client gets it as well as an
        // admitted one.
        auth.Debug = true;
        var client = new ScriptedClient().Knock().Say(NET_MEMBER_AUTH_REPLY, auth);
        Assert.True(client.Heard<NetAuthRequestMessage>(NET_MEMBER_AUTH_REQUEST).Single().RequestPassword);
        Assert.Equal(reason, client.Reason);
        Assert.Contains(DEBUG_LOG_MESSAGE, client.Codes);

        // There is no second try on one connection.
        client.Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth(0, Password));
        // The second answer has the right password and asks for no seats, so only the earlier
        // refusal can keep the client out.
        Assert.Equal(reason is null, MemberIds.Contains(client.connectionId));
        // A refused client stays connected for about two seconds, 1.9 passed and 2.1 not, and has
        // its reason during that time.
        Seconds(1.9);
        Assert.True(client.Connected);
        Seconds(0.2);
        Assert.Equal(reason is null, client.Connected);
    }

    [Fact]
    public void An_official_server_admits_nobody_before_it_has_its_session_and_then_names_the_players()
    {
        KZ.Content.LocalGame.NoMatch();
        var communicator = Manager.GameObject.Add<KZFleetServerCommunicator>();
        Manager.LaunchServer(new Skein.Config.ServerConfig { ServerPort = Port });
        Expect("Active session is null");
        Assert.Equal(Disconnect_Authentication_Failed, new ScriptedClient().Enter().Reason);

        // The entry that is no number is dropped without spoiling the others, and 300 would show
        // if an id were squeezed into a byte.
        communicator.ActiveSessionData = new KZSessionData { MatchmakerPlayerIds = ["5", "nobody", "300"] };
        var client = new ScriptedClient().Enter();
        Assert.Null(client.Reason);
        Assert.True(client.Heard<NetAuthRequestMessage>(NET_MEMBER_AUTH_REQUEST).Single()
            is { IsMatchmakingJoin: true, PlayerIds: [5, 300] });
    }

    [Fact]
    public void A_rooms_host_is_not_asked_for_its_password_and_stays_when_the_limit_drops()
    {
        Host(HostKind.Room, Password);
        // The host's own player and 2 + 2 + 3 fill the 8 seats exactly.
        ScriptedClient[] others = [.. new[] { 2, 2, 3 }.Select(static players => new ScriptedClient().Enter(players, Password))];
        Assert.Equal([0, 1, 2, 3], MemberIds);

        Expect("Removing");
        // Members go in order of connection until the rest fits: 8 - 2 = 6 is still above 5, 6 - 2
        // = 4 is not. Taking the last one with its 3 would also have been enough, so the order is
        // part of what is checked.
        Members.MaxAllowedPlayers = 5;
        Assert.Equal([Disconnect_Server_Player_Truncate, Disconnect_Server_Player_Truncate, null],
            others.Select(static client => client.Reason));
        Seconds(2.2);
        Assert.Equal([0, 3], MemberIds);
        // The lower player limit leaves the number of allowed connections as it was.
        Assert.Equal(8, Manager.m_MaxConnections);
    }

    [Fact]
    public void When_all_places_are_taken_the_address_with_most_silent_connections_gives_one_up()
    {
        Host(password: Password);
        using var peers = new Peers { Port = Port };
        var typing = peers.Join("127.0.0.2");
        // One address now holds 10 of the 11 connections, so it is the one that must pay for each
        // newcomer from elsewhere, its oldest connection first.
        RawPeer[] silent = [.. Enumerable.Range(0, 10).Select(_ => peers.Join("127.0.0.3"))];
        peers.Join("127.0.0.4");
        peers.Until(() => silent[0].Ended);
        peers.Join("127.0.0.2");
        peers.Until(() => silent[1].Ended);
        // A newcomer from the very address that holds the most is itself ended, so the 8 older
        // ones from there stay. It is not among the joined peers and has to be polled and disposed
        // by hand.
        var greedy = RawPeer.Client(Port, "127.0.0.3");
        peers.Until(() =>
        {
            greedy.Poll();
            return greedy.Ended;
        });
        Assert.False(typing.Ended || silent[2..].Any(static peer => peer.Ended));
        greedy.Dispose();
    }

    [Fact]
    public void Nobody_takes_the_seats_of_a_rooms_members_before_they_have_come()
    {
        // Seats are reserved by address before the host starts. The host's player, 5 for one
        // friend and 1 for the other make 7, which leaves a single free seat.
        KZConexionDirecta.ReserveSeats("friend", 5);
        KZConexionDirecta.ReserveSeats("late", 1);
        Host(HostKind.Room);
        Assert.Equal(Disconnect_Server_Full, new ScriptedClient("stranger").Enter(2).Reason);
        Assert.Null(new ScriptedClient("friend").Enter(5).Reason);
        // Once the friend sits on its 5 seats they must count once, not as members and reservation
        // both. Two strangers still make 9, while one makes 8 and is let in next.
        Assert.Equal(Disconnect_Server_Full, new ScriptedClient("stranger").Enter(2).Reason);
        Assert.Null(new ScriptedClient("stranger").Enter().Reason);
        Assert.Null(new ScriptedClient("late").Enter().Reason);
    }

    [Fact]
    public void Two_members_of_a_room_that_is_too_full_do_not_keep_each_other_out()
    {
        // The reservations add up to 1 + 4 + 4 = 9. If each member were refused for the other's
        // reserved seats, neither could enter. So the first to come gets its 4, and only the
        // second, for whom 1 + 4 + 4 is then really too much, is refused.
        KZConexionDirecta.ReserveSeats("localhost", 1);
        KZConexionDirecta.ReserveSeats("first", 4);
        KZConexionDirecta.ReserveSeats("second", 4);
        Host(HostKind.Room);
        Assert.Null(new ScriptedClient("first").Enter(4).Reason);
        Assert.Equal(Disconnect_Server_Full, new ScriptedClient("second").Enter(4).Reason);
    }

    [Fact]
    public void Who_announces_players_and_never_brings_them_keeps_the_seats_for_twenty_seconds_in_thirty()
    {
        Host();
        var greedy = Reserve();
        Assert.Equal(Disconnect_Server_Full, new ScriptedClient("honest").Enter().Reason);
        // The announced seats are taken back after 20 seconds without players.
        Assert.InRange(Until(() => greedy.Reason is not null, 21), 19.9, 20.1);
        // The same address asks again at about 20 seconds. At 29 it does not have the seats yet,
        // since the honest client gets one. By 31 its answer has been judged, and 8 no longer fit
        // beside that client.
        var again = Reserve();
        Seconds(9);
        Assert.Null(new ScriptedClient("honest").Enter().Reason);
        Seconds(2);
        Assert.Equal(Disconnect_Server_Full, again.Reason);

        static ScriptedClient Reserve() => new ScriptedClient("greedy").Knock().Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth(8));
    }

    [Fact]
    public void Who_never_brings_its_players_does_not_get_the_seats_again_by_an_answer_that_waited_already()
    {
        Host();
        var greedy = Reserve();
        Seconds(19.9);
        // Sixteen answers use up what is let in at once, so the greedy address's second answer has
        // to wait while its first connection still holds the seats. They announce no players and
        // so take no seats themselves.
        for (var more = 0; more < 16; more++) new ScriptedClient("crowd").Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth(players: 0));
        Reserve();
        // The first connection loses the seats at about 20 seconds. The answer waiting from the
        // same address must not pick them up before the honest one is heard.
        Until(() => greedy.Reason is not null, 0.15);
        var honest = new ScriptedClient("honest").Knock().Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth());
        Seconds(0.5);
        Assert.Contains(honest.connectionId, MemberIds);

        static ScriptedClient Reserve() => new ScriptedClient("greedy").Knock().Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth(8));
    }

    [Fact]
    public void After_wrong_passwords_an_address_waits_longer_each_time_and_the_right_one_still_gets_in()
    {
        Host(password: Password);
        var lines = 0;
        Log.Written += _ => lines++;
        // The first wrong password is answered at once. The waits then double from 1 second and
        // stop growing at 10.
        foreach (var pause in (double[])[0, 1, 2, 4, 8, 10, 10])
        {
            var guess = Guess("guess");
            if (pause > 0) Assert.InRange(Until(() => guess.Reason is not null, 11), pause - 0.1, pause + 0.1);
            Assert.Equal(Disconnect_Password_Incorrect, guess.Reason);
        }
        // Seven wrong guesses may write four log lines at the most, so guessing cannot flood the
        // log.
        Assert.InRange(lines, 1, 4);
        Assert.Null(new ScriptedClient("other").Enter(1, Password).Reason);

        // Eight answers from one address wait in line at 10 seconds each. The seven wrong ones
        // take 70 seconds, so the right one has its turn at about 80, which is after the check at
        // 75 and within the 6 seconds that follow.
        ScriptedClient[] wrong = [.. Enumerable.Range(0, 7).Select(static guess => Guess($"again {guess}"))];
        var right = Guess(Password);
        Seconds(75);
        Assert.Null(right.Reason);
        Until(() => MemberIds.Contains(right.connectionId), 6);
        Assert.All(wrong, static guess => Assert.Equal(Disconnect_Password_Incorrect, guess.Reason));
        // The right password has cleared the count for this address, so the next wrong one is
        // answered without a wait, as the very first was.
        Assert.Equal(Disconnect_Password_Incorrect, Guess("once more").Reason);

        static ScriptedClient Guess(string password) =>
            new ScriptedClient("guesser").Knock().Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth(1, password));
    }

    [Fact]
    public void Of_a_crowd_some_are_let_in_at_once_and_the_others_one_by_one_in_turns_with_other_addresses()
    {
        Host();
        ScriptedClient[] crowd = [.. Enumerable.Range(0, 40).Select(static _ => Ask("crowd"))];
        Assert.Equal(16, MemberIds.Length);
        // It asks behind 24 waiting answers and is in after half a second, which only works if
        // addresses take turns.
        var honest = Ask("honest");
        Seconds(0.5);
        Assert.Contains(honest.connectionId, MemberIds);
        Seconds(2.5);
        // After 3 seconds about 15 more have followed the first 16, which is about five a second.
        // Nobody is refused, since no one asks for a seat.
        Assert.InRange(MemberIds.Length, 30, 32);
        Assert.All(crowd, static client => Assert.Null(client.Reason));

        static ScriptedClient Ask(string address) =>
            new ScriptedClient(address).Knock().Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth(players: 0));
    }

    [Fact]
    public void A_member_gets_the_model_before_the_scene_and_objects_only_when_it_has_loaded()
    {
        Host();
        BeginRound();
        var client = new ScriptedClient().Enter().Say(Wire.MsgType.Ready);
        Seconds(1.5);
        // IndexOf gives -1 for a code that has not come, so the pattern demands that the first one
        // has arrived. A missing scene message fails the comparison too.
        Assert.True(client.Codes.IndexOf(NET_CATCH_UP_COMPLETE) is > 0 and var copied && copied < client.Codes.IndexOf(Wire.MsgType.Scene));
        Assert.DoesNotContain(Wire.MsgType.ObjectSpawn, client.Codes);
        client.Load();
        Seconds(1.1);
        Assert.Equal(2, client.Codes.Count(static code => code == Wire.MsgType.ObjectSpawn));
    }

    [Fact]
    public void On_a_dedicated_host_no_two_share_a_colour_or_a_crew_and_who_leaves_takes_all_that_was_theirs()
    {
        Host();
        var first = EnterInRed();
        var second = EnterInRed().Say(NET_CLIENT_ALTERED_VOIP_STATE, new NetChatMessage { Controller = 2, Value = true });
        // With the two players present, 6 more reserved seats fill the server.
        var reserving = new ScriptedClient().Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth(6));
        Assert.Equal(2, Bruisers.DistinctBy(static bruiser => bruiser.PrimaryColor).Count());
        Assert.All(Bruisers, static bruiser => Assert.Equal(KZNetUtils.GetCrewColour(bruiser.CrewId), bruiser.PrimaryColor));
        // The chat belongs to connection 2, and controller 2, counted from 0, sets the third
        // digit.
        Assert.Equal("NETCHAT2-3|001", KZNetUtils.GetChat(second.connectionId)!.ToString());
        // Crew and colour are noted before the second client leaves, as its bruiser is gone from
        // the list afterwards.
        var (crew, colours) = (Bruisers[1].CrewId, ColorCacheHandler.GetColourAtIndex(Bruisers[1].CrewId));
        KZNetUtils.SetBruisersCrew(Bruisers);

        second.Leave();
        reserving.Leave();
        Assert.Equal((0, 4), (RecordsOf(second), RecordsOf(first)));
        Assert.Equal([0], KZNetUtils.GetActiveCrewIDs());
        // One player is left, so announcing 7 fits only if both leavers have given back all their
        // seats. The colour asked for is the one that the second client had.
        var next = new ScriptedClient().Knock().Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth(7)).Deliver(ScriptedClient.Player(0, crew));
        Assert.Null(next.Reason);
        Assert.Equal(colours.PlayerColour, Bruisers[1].PrimaryColor);

        static ScriptedClient EnterInRed() =>
            new ScriptedClient().Knock().Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth()).Deliver(ScriptedClient.Player(0));
    }

    [Fact]
    public void Who_gets_no_colour_is_sent_away_and_frees_nobody_elses()
    {
        Host();
        var red = ColorCacheHandler.GetColourAtIndex(0);
        // Taking is the work of the condition: it goes on until no colour is left and the index
        // comes back negative.
        while (ColorCacheHandler.TakeColour(red.PlayerColour, red.CostumeColour).DatabaseIndex >= 0) { }
        var client = new ScriptedClient().Enter();
        Assert.Equal(KZJSONKeys.Disconnect_Broken_Colour, client.Reason);
        client.Leave();
        // If the leaving client had freed a colour that it never got, one could be taken here.
        Assert.Equal(-1, ColorCacheHandler.TakeColour(red.PlayerColour, red.CostumeColour).DatabaseIndex);
    }

    /// <summary>
    /// A null time means never, which is checked half a second past the 60 that would otherwise
    /// apply. The other rows look half a second before and after the limit.
    /// </summary>
    [Theory]
    [InlineData(HostKind.Dedicated, false, false, 60)]
    [InlineData(HostKind.Dedicated, true, false, 90)]
    [InlineData(HostKind.Dedicated, false, true, null)]
    [InlineData(HostKind.Room, false, false, null)]
    public void An_idle_player_is_sent_away_only_among_strangers_and_later_while_paused(
        HostKind kind, bool paused, bool isPrivate, int? after)
    {
        // A room's host brings a player of its own, so one more client is enough for a round
        // there, against two on a dedicated server.
        Host(kind);
        var client = BeginRound(kind == HostKind.Room ? 1 : 2).Say(NET_CLIENT_PAUSE_STATE_CHANGED, new NetBoolMessage(paused));
        if (isPrivate) Model.SetItem(KZ.Networking.Model.KZModelKeys.GAME_SERVER_PRIVATE, new NetInt(1));
        Seconds((after ?? 61) - 0.5);
        Assert.Null(client.Reason);
        Seconds(1);
        Assert.Equal(after is null ? null : KZJSONKeys.Disconnect_Idle, client.Reason);
        Assert.Equal(paused, NetUtils.GetMember(client)!.Paused);
    }
}
