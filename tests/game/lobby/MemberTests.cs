/*
 * Checks what the lobby does when members talk, sign out, lose the right to play online or are
 * pinged. The tests speak for the other members by handing messages to the made-up platform or by
 * raising platform events, and then read the result from the lobby's parts. Talks and LivesAt
 * build the messages, and Echo stands for a ping whose answer is held back until the test sets
 * IsDone.
 */
using System.Net;
using KZ.Platform.Lobby;
using KZ.Platform.Lobby.Messages;
using KZ.Platform.Lobby.Utils;
using LV.CorePlatform;
using static KZ.UI.Bruisers.BruiserUtils;

namespace Tests.game.lobby;

public sealed class MemberTests : LobbyTest
{
    sealed class Echo : IPing
    {
        public bool IsDone { get; set; }
        public int Time => 42;
    }

    /// <summary>
    /// The list reaches as far as the highest controller named, with false in the gaps: 0 and 2
    /// send true, false, true. Naming 0 alone sends one entry, and the voice of 2 ends because its
    /// place is gone.
    /// </summary>
    static void Talks(BaseUserInfo member, params int[] controllers)
    {
        var message = new BoolListMessage { MessageType = MessageTypes.LOBBY_USER_MESSAGE, Type = LobbyMessageFlags.PLAYER_VOIP_SEND };
        foreach (var controller in controllers) message.SetPoint(controller, true);
        Platform.Receive(member, message);
    }

    static void LivesAt(BaseUserInfo member, string address) => Platform.Receive(member,
        new StringMessage { MessageType = MessageTypes.LOBBY_USER_MESSAGE, Type = LobbyMessageFlags.LOBBY_USER_IP, Value = address });

    [Fact]
    public void Voices_count_only_from_members_and_end_with_a_shorter_list_or_a_departure()
    {
        var changes = new List<string>();
        LobbyVoiceStates.OnStateChange += (user, controller, active) => changes.Add($"{user.userName} {controller} {active}");
        // Bob holds no slot, so his voice must leave no entry in the list of changes.
        Talks(Bob, 0);
        AsksForSlot(Ann, 0);
        Talks(Ann, 0, 2);
        Talks(Ann, 0);
        PlatformEvents.LobbyUserLeft(Ann);
        Assert.Equal(["Ann 0 True", "Ann 2 True", "Ann 2 False", "Ann 0 False"], changes);
    }

    [Fact]
    public void Who_signs_out_loses_player_and_colour_and_the_others_stay()
    {
        foreach (var player in Local[..2])
        {
            Locker.ForceColourRequest(player.PlayerID, ColourChange.Request, player.PlayerID);
            player.CurrentState = PlayerState.Ready;
        }
        PlatformEvents.LocalUserChanged(1, 1, joined: false);
        // No local player has the number 99, so this second call must change nothing.
        PlatformEvents.LocalUserChanged(99, 1, joined: false);
        Assert.Equal((PlayerState.Ready, PlayerState.InActive), (Local[0].CurrentState, Local[1].CurrentState));
        Assert.Equal(-1, Locker.GetCurrentColour(Hal, 1));
    }

    [Fact]
    public void Who_may_no_longer_go_online_gives_up_the_slot()
    {
        AsksForSlot(Hal, 0);
        AsksForSlot(Hal, 1);
        PlatformEvents.OnlineAllowedChange(1, 1, allowed: false);
        Settle();
        Assert.Equal([0], Players.GetPlayerControllers(Hal));
    }

    [Fact]
    public void Members_are_pinged_one_echo_at_a_time_at_plain_addresses_only_and_until_they_leave()
    {
        var (pinged, echo) = (new List<IPAddress>(), new Echo());
        var connections = Lobby.GameObject.Add<LobbyConnections>();
        connections.StartPing = address =>
        {
            pinged.Add(address);
            return echo;
        };
        AsksForSlot(Ann, 0);
        // A host name, a shortened IPv4 form that IPAddress.Parse would accept, and an IPv6
        // address: none of them may start a ping.
        foreach (var address in (string[])["example.invalid", "10.1", "::1"])
        {
            LivesAt(Ann, address);
            Seconds(4.1);
        }
        LivesAt(Ann, "10.0.0.7");
        // The echo is still open, so ten seconds may bring one ping only, and the value stays at
        // 999. Once IsDone is set, a second ping can follow and 42 is reported.
        Seconds(10);
        Assert.Equal((999, "10.0.0.7"), (connections.GetPing(Ann), $"{pinged.Single()}"));

        echo.IsDone = true;
        Seconds(5);
        Assert.Equal((42, 0, 2), (connections.GetPing(Ann), connections.GetPing(Hal), pinged.Count));
        PlatformEvents.LobbyUserLeft(Ann);
        Seconds(10);
        Assert.Equal((999, 2), (connections.GetPing(Ann), pinged.Count));
    }
}
