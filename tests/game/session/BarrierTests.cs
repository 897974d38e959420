/*
 * Checks the barrier that holds back a round until the members have loaded the stage: whom it
 * waits for, for how long, and who is sent away so that the others can start. Scripted clients
 * enter and then load, load only in part or stay silent, while the tests let time pass and read
 * Barrier.LoadState. UntilRound at the end shows that the match really begins. Several tests go on
 * into a second stage or use a late arrival, because those have time limits of their own.
 */
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.Show;
using Skein.Components;
using Skein.Messaging.Messages;
using Skein.Utils;
using Wire;
using static Skein.Components.Server.NetServerSceneManager;
using static Skein.Messaging.MessageCodes;

namespace Tests.game.session;

public class BarrierTests : SessionTest
{
    [Theory]
    [InlineData(HostKind.Room)]
    [InlineData(HostKind.Dedicated)]
    public void A_slow_member_is_waited_for_and_one_that_leaves_is_not(HostKind kind)
    {
        Host(kind);
        var (quick, slow, leaving) = (new ScriptedClient().Enter(), new ScriptedClient().Enter(), new ScriptedClient().Enter());
        Assert.Equal(Arena.Key, quick.Heard<StringMessage>(MsgType.Scene).Single().value);
        quick.Load();
        Seconds(100);
        // The stage's key is sent in capitals and must still count, or the barrier would not
        // complete below. At 100 seconds the slow member is still within its two minutes.
        slow.Say(NET_SCENE_CLIENT_LOADED, new NetSceneMessage(Arena.Key.ToUpperInvariant())).Say(MsgType.Ready);
        Seconds(1);
        Assert.Equal(ServerLoadState.WaitingClientsLoad, Barrier.LoadState);

        leaving.Leave();
        // No time passes between the leaving and this check, so the departure itself completes the
        // barrier.
        Assert.Equal(ServerLoadState.Complete, Barrier.LoadState);
        UntilRound();
        Assert.Null(slow.Reason);
    }

    [Theory]
    [InlineData(HostKind.Room)]
    [InlineData(HostKind.Dedicated)]
    public void A_silent_member_is_sent_away_after_two_minutes_and_the_others_start(HostKind kind)
    {
        Host(kind);
        var (honest, silent) = (new ScriptedClient().Enter(2), new ScriptedClient().Enter());
        honest.Load();
        Assert.InRange(Until(() => silent.Reason is not null, 121), 118, 121);
        Assert.Equal(NetJSONKeys.Disconnect_Player_Loading_Timeout, silent.Reason);
        UntilRound();
        Assert.Null(honest.Reason);
    }

    /// <summary>
    /// With loads set, the slow address reports its stage as loaded but is never set up. Without
    /// it, it does not load at all. Both must end the same way.
    /// </summary>
    [Theory]
    [InlineData(HostKind.Room, false)]
    [InlineData(HostKind.Dedicated, false)]
    [InlineData(HostKind.Dedicated, true)]
    public void Who_comes_back_after_being_too_slow_holds_up_neither_this_stage_nor_the_next(HostKind kind, bool loads)
    {
        Host(kind);
        var (honest, silent) = (new ScriptedClient("honest").Enter(2), Silent());
        honest.Load();
        Seconds(50);
        // It enters 50 seconds in, so two minutes of its own would run to about 170. The round has
        // to start without waiting for that and without sending it away.
        var late = new ScriptedClient("late").Enter();
        Until(() => silent.Reason is not null, 121);
        var back = Silent();
        if (loads) late.Load();
        // The returning client would hold the start up for another two minutes if it were waited
        // for. Fifteen seconds rule that out.
        UntilRound(15);
        Assert.Null(late.Reason);
        late.Leave();

        // In the next stage the returning client is still connected. The round must be active
        // after 20 to 30 seconds, well before that client's own time is over, and only then is it
        // sent away.
        GameManagerNew.Instance!.OnRestart();
        Until(static () => State == GameManagerNew.GameState.WaitingForClientsToLoad && NetworkManager.LoadSystem!.IsDone);
        honest.Load();
        Assert.InRange(Until(static () => State == GameManagerNew.GameState.Active, 30), 20, 30);
        Assert.Null(honest.Reason);
        Until(() => back.Reason is not null, 121);

        // A client that loads sends no platform record, without which nobody is set up.
        ScriptedClient Silent() => loads
            ? new ScriptedClient("slow").Say(NET_MEMBER_AUTH_REPLY, ScriptedClient.Auth()).Deliver(ScriptedClient.Player(0, 7)).Load()
            : new ScriptedClient("slow").Enter();
    }

    [Fact]
    public void A_rooms_match_does_not_begin_with_a_stranger_in_place_of_a_member_who_is_on_the_way()
    {
        KZ.Online.KZConexionDirecta.ReserveSeats("friend", 1);
        Host(HostKind.Room);
        new ScriptedClient("stranger").Enter().Load();
        // Everybody present has loaded, so only the reserved seat can be what holds the match
        // back.
        Seconds(20);
        Assert.Equal(GameManagerNew.GameState.WaitingForClientsToLoad, State);
        new ScriptedClient("friend").Enter().Load();
        UntilRound();
    }

    [Fact]
    public void A_member_that_comes_after_the_barrier_and_never_loads_does_not_hold_up_the_start_for_ever()
    {
        Host();
        new ScriptedClient().Enter().Load();
        Assert.Equal(ServerLoadState.Complete, Barrier.LoadState);
        var silent = new ScriptedClient().Enter();
        new ScriptedClient().Enter().Load();
        // The barrier is already complete, so this member's two minutes count from its own entry,
        // and the range is much narrower than for those inside the barrier.
        Assert.InRange(Until(() => silent.Reason is not null, 121), 119.9, 120.1);
        UntilRound();
    }

    [Fact]
    public void A_dedicated_host_also_waits_for_readiness_and_completes_before_it_tells_of_the_last_load()
    {
        Host();
        var told = new List<string>();
        // The handlers are attached before anybody enters, or the first load would go unrecorded.
        NetRoundOrganiser.Instance!.OnServerClientsLoaded += () => told.Add("all");
        OnClientLoaded += (connection, _) => told.Add($"{connection.connectionId}");
        var (unready, last) = (new ScriptedClient().Enter(), new ScriptedClient().Enter());
        // It reports the stage as loaded but never says that it is ready, which keeps the barrier
        // in its second waiting state. The limit there is about 150 seconds in all, against 120
        // for loading.
        unready.Say(NET_SCENE_CLIENT_LOADED, new NetSceneMessage(Arena.Key));
        last.Load();
        Assert.Equal(ServerLoadState.WaitingClietsReady, Barrier.LoadState);
        Assert.InRange(Until(() => unready.Reason is not null, 151), 149, 151);
        Until(static () => Barrier.LoadState == ServerLoadState.Complete, 2.2);
        // Each load is told once under its connection id, and the common event comes last and only
        // once.
        Assert.Equal(["1", "2", "all"], told);
        Assert.Null(last.Reason);
    }

    [Fact]
    public void Fewer_members_than_expected_are_enough_when_the_time_is_over()
    {
        Host();
        // Two players come where three are expected. After 110 seconds the barrier still waits for
        // the third, and by 121 it has given up and completes with two.
        Barrier.expectedNumPlayers = 3;
        new ScriptedClient().Enter(2).Load();
        Seconds(110);
        Assert.Equal(ServerLoadState.WaitingReservedConnection, Barrier.LoadState);
        Until(static () => Barrier.LoadState == ServerLoadState.Complete, 11);
    }

    [Fact]
    public void At_one_machine_no_socket_opens_and_no_hitch_sends_the_hosts_own_client_away()
    {
        string? left = null;
        Skein.Components.Client.NetClientExit.OnClientDisconnected += reason => left = reason;
        LocalGame.EnterMany(2);
        LocalGame.Start(Arena.Key, GameModeEnum.Melee);
        // With only the host's own client there is nobody to wait for, and the barrier is through
        // after about a second.
        Assert.InRange(Until(static () => Barrier.LoadState == ServerLoadState.Complete), 1, 1.3);
        Assert.Null(Manager.Get<LV.CorePlatform.Server.ServerPlayingWith>());
        UntilRound();

        GameManagerNew.Instance!.OnRestart();
        Until(static () => Barrier.LoadState == ServerLoadState.WaitingClientsLoad);
        // Calling this while the host's client is still loading stands for a hitch that outlasts
        // the limit. No disconnect may reach the client, and the round must start all the same.
        Barrier.DisconnectWaitingPlayers();
        UntilRound();
        Assert.Null(left);
        Assert.True(KZNetUtils.PlayersFullySetup());
    }
}
