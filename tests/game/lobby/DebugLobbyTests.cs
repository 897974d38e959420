using KZ.Platform.Lobby;
using KZ.Platform.Lobby.Messages;
using KZ.Platform.UI.Lobby;
using KZ.UI.Lobby;
using KZ.UI.Menu;
using LV.CorePlatform;
using LV.CorePlatform.Helpers.Client.Part;

namespace Tests.game.lobby;

public sealed class DebugLobbyTests : TitleTest
{
    public DebugLobbyTests() => Platform.GameObject.Add<DebugLobby>();

    static BasePlatformManager Platform => BasePlatformManager.Instance;
    static LobbyManager Lobby => LobbyManager.Instance!;

    static void Create()
    {
        Platform.CreateLobby(LOBBY_TYPE.PUBLIC, 8);
        Frames(8);
    }

    [Fact]
    public void A_lobby_asked_for_during_a_departure_opens_once_after_it_without_the_old_data()
    {
        Create();
        Platform.SetLobbyData("stage", "Arena");
        var events = new List<string>();
        var start = Clock.Frame;
        PlatformEvents.OnLobbyLeftEvent += () => events.Add($"left {Clock.Frame - start}");
        PlatformEvents.OnLobbyJoinedEvent += () => events.Add($"joined {Clock.Frame - start}");
        Platform.LeaveLobby();
        Platform.CreateLobby(LOBBY_TYPE.PUBLIC, 8);
        Create();

        Assert.Equal(["left 1", "joined 4"], events);
        Platform.GetLobbyData("stage", out var stage);
        Assert.Equal("", stage);
    }

    [Fact]
    public void A_newcomers_five_requests_arrive_as_they_were_sent()
    {
        var types = new List<byte>();
        void Note(BaseUserInfo sender, LV.CorePlatform.Utils.Data.DataReader data)
        {
            PlatformMessageBase.SetToAfterFallbackID(data);
            types.Add(data.ReadByte());
        }
        PlatformEvents.OnReceivedLobbyClientMessageEvent += Note;
        PlatformEvents.OnReceivedLobbyUserMessageEvent += Note;
        Create();

        Assert.True(Lobby.Players.IAmIn());
        Assert.Contains(" 9 2 4 11 5 3 ", $" {string.Join(' ', types)} ");
    }

    [Fact]
    public void A_member_whom_the_host_never_answers_gives_up_after_a_minute()
    {
        Lobby.Players.Destroy();
        Create();
        Frames(630, 0.1);
        Assert.True(Platform.IsInLobby);
        Frames(40, 0.1);
        Assert.False(Platform.IsInLobby);
        Assert.Equal("FAILED_HOST_CONNECT", Lobby.Players.LeaveReason);
    }

    [Fact]
    public void The_countdown_is_the_hosts_runs_in_real_time_and_can_be_stopped()
    {
        var countdown = new GameObject("Countdown").Add<LobbyCountdown>();
        var (shown, done) = (new List<string>(), 0);
        LobbyPostBox.AddUserEvent<NotificationMessage>(LobbyMessageFlags.LOBBY_GAME_NOTIFICATION, (_, notice) => shown.Add(notice.Info));
        countdown.StartCountdown(0, () => done++);
        Assert.Equal(0, done);

        Create();
        countdown.StartCountdown(0, () => done++);
        Assert.Equal((1, false), (done, countdown.CountdownActive));
        StopTime();
        countdown.StartCountdown(2.5f, () => done++);
        Seconds(2.6);
        countdown.StartCountdown(1, () => done++);
        countdown.StopCountdown();
        Seconds(2);
        Assert.Equal(2, done);
        Assert.Equal(["NUMBER_3", "NUMBER_2", "NUMBER_1", "NUMBER_1", ""], shown);
    }

    [Fact]
    public void The_jumper_leaves_only_the_lobby_screen_on_in_a_lobby()
    {
        Create();
        GameObject lobby = new("Lobby"), search = new("Search"), group = new("Group");
        lobby.SetActive(false);
        group.Add<LobbyJumper>(jumper =>
        {
            jumper.LobbyMenu = lobby;
            jumper.QuickfindMenu = search;
            jumper.Menus = [lobby, search];
        });
        Seconds(0.6);
        group.Get<LobbyJumper>()!.ManualQuickfindReconnJump();
        Assert.Equal((true, false), (lobby.Active, search.Active));
    }

    [Fact]
    public void A_wireless_host_may_start_only_when_there_are_others_and_all_are_ready()
    {
        Create();
        var page = KZ.UI.MenuKit.Canvas("Wireless", 0);
        page.GameObject.SetActive(false);
        var menu = page.GameObject.Add<WirelessMenuController>();
        var start = menu._startButton = KZ.UI.MenuKit.Button(page, "MENU_START");
        menu.defaultHostScreen = KZ.UI.MenuKit.Page(menu, "Host");
        page.GameObject.SetActive(true);
        Seconds(1.2);
        Assert.False(start.Interactable);

        var ann = new KZ.Show.MadeUpMember(1, "Ann");
        ann.Join();
        Seconds(1.2);
        Assert.False(start.Interactable);
        ann.Send(new ClientReadyToJoinMessage { ClientReady = true });
        Assert.True(start.Interactable);
    }
}
