/*
 * Checks how the host hands out the slots of a lobby and how the members keep their copy of that
 * table. Requests are made to this process as the host, through AsksForSlot for others and Join
 * for Hal. Several tests then take the list of sent posts, turn this process into another member
 * with Become and deliver the posts again, so that one process sees both ends. The list has to be
 * fetched before Become, because it is the host's answers that are replayed. Table puts the result
 * into one line of text for comparison.
 */
using KZ.Gamemodes;
using KZ.Platform.Lobby;
using KZ.Platform.Lobby.Messages;
using LV.CorePlatform;
using static KZ.UI.Bruisers.BruiserUtils;

namespace Tests.game.lobby;

public sealed class SlotTests : LobbyTest
{
    /// <summary>
    /// Picks the latest post on the host channel, byte 1, whose type, byte 12, is that of a join
    /// request. Later requests push it aside, so a test that needs a certain answer has to read it
    /// at once.
    /// </summary>
    static JoinRequest LastAnswer =>
        Read<JoinRequest>(Platform.Sent.FindLast(static post => post.Bytes[1] == 6 && post.Bytes[12] == 1)!.Bytes);

    [Fact]
    public void A_member_who_hears_the_hosts_answers_ends_with_the_hosts_table()
    {
        AsksForSlot(Ann, 0);
        AsksForSlot(Ann, 3);
        Join(1);
        AsksForSlot(Bob, 2);
        AsksForSlot(Bob, 4);
        AsksForSlot(Ann, 0, join: false);
        Players.KickUser(Bob, 2);
        Settle();
        Assert.Equal("Hal 1, Ann 3, Bob 4 = 3", Table());
        // Small numbers are the local controllers. Bob's block of ids begins at 24, so 28 is his
        // controller 4, while 300 belongs to nobody.
        Assert.Equal((Permission.In, Permission.In, Permission.Out),
            (Players.GetPermission(1), Players.GetPermission(28), Players.GetPermission(300)));

        var posts = Platform.Sent;
        Become(Ann);
        // Deliver skips the posts addressed to others, so Ann builds her table only from what she
        // would have been sent.
        posts.ForEach(Platform.Deliver);
        Assert.Equal("Hal 1, Ann 3, Bob 4 = 3", Table());
        // Ids are given out by each member for itself: Ann now counts from 0, and Hal has the
        // first block for others, from 16.
        Assert.Equal([16, 0, 24], new[] { Hal, Ann, Bob }.Select(Players.GetPlayerID));
        Assert.Equal((PlayerState.InActive, PlayerState.Designing), (Local[0].CurrentState, Local[3].CurrentState));
        Assert.False(Platform.HasLeft);
    }

    [Fact]
    public void A_full_lobby_refuses_newcomers_and_further_controllers_but_lets_players_go()
    {
        // Seven slots for Ann and one for Hal make eight, so Hal's second request is the first to
        // find no room.
        for (var controller = 0; controller < 7; controller++) AsksForSlot(Ann, controller);
        Join(0);
        Join(1);
        // A refusal makes a member leave only if no slot is left to it; Hal keeps controller 0 and
        // stays.
        Assert.Equal((8, Permission.Out, false), (Players.TotalCache, Players.GetPermission(1), Platform.HasLeft));
        AsksForSlot(Bob, 0);
        // Kept now, because the answer to Ann's leaving would otherwise be the last one.
        var refusal = LastAnswer;
        AsksForSlot(Ann, 6, join: false);
        Assert.Equal(7, Players.TotalCache);

        Become(Bob);
        var told = 0;
        LobbyPlayerManager.OnNoRoomForMe += () => told++;
        Platform.Receive(Hal, refusal);
        Assert.Equal((1, "NO_ROOM", true), (told, Players.LeaveReason, Platform.HasLeft));
    }

    [Fact]
    public void Nobody_joins_in_anothers_name_or_while_the_lobby_is_closed()
    {
        AsksForSlot(Ann, 0, inNameOf: Bob);
        // A false name gets no answer at all, whereas a closed lobby answers with a refusal.
        Assert.Empty(Platform.Sent);
        Lobby.LobbyStates.CurrentState = LobbyState.SetStates.Playing;
        AsksForSlot(Ann, 0);
        Assert.Equal((false, 0), (LastAnswer.Allowed, Players.GetPlayerCount()));
    }

    [Fact]
    public void A_newcomer_learns_the_slots_of_those_who_came_before()
    {
        Join(2);
        Join(5);
        Platform.Receive(Bob, new LobbyMessage(MessageTypes.LOBBY_USER_MESSAGE, LobbyMessageFlags.PLAYER_AMOUNT_UPDATE));
        // Only this one post is delivered to Bob, so it must carry the whole table by itself.
        var update = Platform.Sent[^1];
        Become(Bob);
        Platform.Deliver(update);
        Assert.Equal("Hal 2 5 = 2", Table());
        Assert.Equal(("Hal", "Hal (1)", "Unknown"),
            (Players.GetPlayerName(Hal, 2), Players.GetPlayerName(Hal, 5), Players.GetPlayerName(Ann, 0)));
    }

    [Fact]
    public void Who_leaves_loses_every_slot_and_the_next_user_gets_the_ids()
    {
        // Ann's block begins at 16, so controllers 1 and 7 have the ids 17 and 23. Both must be
        // withdrawn before she is reported gone, and only then may Bob take over the block.
        var events = new List<string>();
        LobbyPlayerManager.OnPlayerJoined += (user, id) => events.Add($"{user.userName} is {id}");
        LobbyPlayerManager.OnAllawanceChange += (_, id, allowed, _) => events.Add($"{id} {allowed}");
        LobbyPlayerManager.OnPlayerLeft += user => events.Add($"{user.userName} left");
        AsksForSlot(Ann, 1);
        AsksForSlot(Ann, 7);
        PlatformEvents.LobbyUserLeft(Ann);
        AsksForSlot(Bob, 0);
        Assert.Equal(["Ann is 16", "17 True", "23 True", "17 False", "23 False", "Ann left", "Bob is 16", "16 True"], events);
    }

    [Fact]
    public void A_repeated_question_never_counts_a_slot_twice()
    {
        Join(0);
        Players.RequestSlot(0, join: true, forceSend: true);
        Settle();
        Assert.Equal(1, Players.TotalCache);
        // Controller 1 never had a slot, so giving it up must neither lower the count nor make the
        // host leave.
        Players.RequestSlot(1, join: false, forceSend: true);
        Settle();
        Assert.Equal(("Hal 0 = 1", false), (Table(), Platform.HasLeft));
    }

    [Fact]
    public void Open_questions_are_put_again_to_a_new_host()
    {
        AsksForSlot(Ann, 0);
        AsksForSlot(Ann, 1);
        var posts = Platform.Sent;
        Become(Ann);
        posts.ForEach(Platform.Deliver);
        Players.RequestSlot(1, join: false);
        Players.RequestSlot(2, join: true);
        Settle();
        // Ann is not the host, so the platform does not deliver her questions to her, and both
        // stay open.
        Assert.Equal((Permission.Leaving, Permission.Requesting), (Players.GetPermission(1), Players.GetPermission(2)));

        // The argument sets the host before the event is raised, so Ann already answers as the
        // host when her open questions are sent again.
        PlatformEvents.LobbyNewHost(Platform.Host = Ann);
        Settle();
        Assert.Equal("Ann 0 2 = 2", Table());
    }

    [Fact]
    public void Members_follow_the_hosts_settings_and_drop_out_when_they_could_not_follow_into_a_game()
    {
        (Lobby.LobbyStates.Mode, Lobby.LocalBruisers.MaxTeam) = (GameModeEnum.Football, 2);
        Lobby.LobbyStates.UpdateLobbyState();
        Lobby.LobbyStates.TriggerReadyPerge();
        var posts = Platform.Sent;
        Become(Ann);
        var events = "";
        LobbyState.OnGameModeChange += () => events += "mode";
        LobbyState.OnStateChange += () => events += "state";
        posts.ForEach(Platform.Deliver);
        // Only the mode is reported, since the state did not change. Ann holds no slot when the
        // call to get ready arrives, and so she leaves.
        Assert.Equal(("mode", GameModeEnum.Football, 2, true),
            (events, Lobby.LobbyStates.Mode, Lobby.LocalBruisers.MaxTeam, Platform.HasLeft));

        PlatformEvents.LobbyLeft();
        Assert.Equal((LobbyState.State.Unknown, GameModeEnum.Football), (Lobby.LobbyStates.CurrentState, Lobby.LobbyStates.Mode));
    }

    static void Join(int controller)
    {
        Players.RequestSlot(controller, join: true);
        Settle();
    }

    /// <summary>
    /// Lists the users who have a slot with their controllers, then the total count: "Hal 1, Ann 3,
    /// Bob 4 = 3".
    /// </summary>
    static string Table() => string.Join(", ", new[] { Hal, Ann, Bob }.Where(Players.GetPermission)
        .Select(static user => $"{user.userName} {string.Join(' ', Players.GetPlayerControllers(user)!)}")) + $" = {Players.TotalCache}";
}
