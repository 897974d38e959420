/*
 * Joins a server that the test itself plays, and follows the dialogs, the loading screen and the
 * reports that the player gets to see. The constructor opens the game at its menu, joins over the
 * local address and returns only when the client has asked to catch up. From then on Say sends the
 * client one message at a time, and server.Received shows its answers. Waits on something that
 * crosses the network go through peers.Until, the others through the plain Until. AskForPassword
 * and ReadReportAndPlay hold the steps that several tests begin or end with.
 */
using KZ.App;
using KZ.Content;
using KZ.Core;
using KZ.Core.UI;
using KZ.Networking;
using KZ.Networking.Model;
using KZ.Platform.Lobby;
using KZ.Show;
using Skein.Components.Client;
using Skein.Messaging.Messages;
using Skein.Objects;
using Skein.Utils;
using Tests.game.net;
using Wire;
using static Skein.Messaging.MessageCodes;

namespace Tests.game.session;

/// <summary>Joins from the menu, with a window, a server that sends what the test tells it to.</summary>
public sealed class JoiningTests : GameTest
{
    readonly Peers peers = new();
    readonly List<string> reports = [];
    readonly RawPeer server;

    public JoiningTests() : base(GameStart.Options("-nointro") with { Offscreen = true, Width = 320, Height = 180 })
    {
        Window.Paused = true;
        // Subscribed before the join, so that no report is missed and the tests can count them.
        NetClientExit.OnClientDisconnected += reports.Add;
        server = peers.Serve();
        LocalGame.Enter(0);
        RemoteGame.Join("127.0.0.1", peers.Port);
        peers.Until(() => server.Received.ContainsKey(NET_CATCH_UP_REQUEST));
    }

    static UIDirector Director => UIDirector.Current!;
    static ModalPasswordInput? Prompt => Director.GetCurrentModalOfType<ModalPasswordInput>();

    public override void Dispose()
    {
        peers.Dispose();
        base.Dispose();
    }

    [Fact]
    public void The_password_goes_out_as_it_was_typed_and_a_refused_client_can_host_from_its_menu()
    {
        AskForPassword();
        Prompt!.passwordField!.Text = "Secret";
        // One dot for each of the six letters: the label hides the text, while the field keeps it
        // as typed.
        Assert.Equal("••••••", Prompt.passwordField.Label!.Text);
        Prompt.ForceConfirm();
        peers.Until(() => server.Received.ContainsKey(NET_MEMBER_AUTH_REPLY));
        Assert.Equal("Secret", server.Last<NetAuthMessage>(NET_MEMBER_AUTH_REPLY).Password);
        // The dialog has to give way to the loading screen while the client waits for its answer.
        Assert.True(LoadScreen.LoadScreenActive && !Director.ShowingModal);

        Say(NET_EXIT_REASON, new NetExitMessage(NetJSONKeys.Disconnect_Password_Incorrect));
        ReadReportAndPlay(NetJSONKeys.Disconnect_Password_Incorrect);
    }

    [Theory]
    [InlineData(NetJSONKeys.Disconnect_Password_Timeout)]
    [InlineData(NetJSONKeys.Disconnect_Default)]
    public void The_password_dialog_makes_room_for_the_reason_when_the_server_ends_it(string reason)
    {
        AskForPassword();
        // The default reason is the one a client reports when the server goes without giving any,
        // so here the server just closes.
        if (reason == NetJSONKeys.Disconnect_Default) server.Dispose();
        else Say(NET_EXIT_REASON, new NetExitMessage(reason));
        ReadReportAndPlay(reason);
    }

    [Fact]
    public void Cancelling_the_password_leaves_without_a_report()
    {
        AskForPassword();
        // Raises the click of the dialog's own refusing button, the way a player would cancel.
        Prompt!.SelfDenyReference!.Clicked.Raise();
        peers.Until(() => server.Ended);
        Until(static () => LoadScreen.IsClear);
        // Back at the menu with no dialog and no report, since leaving was the player's own
        // choice.
        Assert.Equal((Global.MENU_SCENE_NAME, false, 0), (Scenes.Active.Name, Director.ShowingModal, reports.Count));
    }

    [Theory]
    [InlineData("127.0.0.1", true)]
    [InlineData("localhost", false)]
    public void A_joiner_opens_its_loading_screen_only_on_the_stage_and_stays_only_where_its_lobby_has_sent_it(string recorded, bool stays)
    {
        // As if the lobby had known the address otherwise when the client started.
        LobbyManager.Instance!.LobbyStates.IP = recorded;
        var networking = Global.Instance.NetworkObjRef;
        // Replaced only after the address was changed, so that the new component starts out with
        // the changed record.
        networking.Get<KZ.Networking.Components.Client.KZClientPlatformManager>()!.Destroy();
        networking.Add<KZ.Networking.Components.Client.KZClientPlatformManager>();

        // The server reports itself ready and the loading display off before it ends the catching
        // up, so the client has the values when it goes on.
        Say(MODEL_ITEM_NET_INT, new NetItemMessage<NetInt>(Skein.Model.NetModelKeys.SERVER_READY, new NetInt(1), force: true));
        Say(MODEL_ITEM_NET_INT, new NetItemMessage<NetInt>(KZModelKeys.GAME_SHOW_LOADING, new NetInt(0), force: true));
        Say(NET_CATCH_UP_COMPLETE, new NetNullMessage());
        peers.Until(() => !networking.Get<NetClientCatchUp>()!.CatchingUp);
        // The loading screen must still be up a second after catching up, because no stage has
        // been sent yet.
        Seconds(1);
        Assert.True(LoadScreen.LoadScreenActive);

        // The stage has to be registered before the message that names it, or the client would
        // have nothing to load.
        new StageRow("Bare", static () => { }).Register();
        Say(MsgType.Scene, new StringMessage("Bare"));
        peers.Until(() => server.Received.ContainsKey(NET_SCENE_CLIENT_LOADED));
        Until(static () => LoadScreen.IsClear);
        var started = false;
        Skein.Components.NetRoundOrganiser.Instance!.OnGameStart += () => started = true;
        Say(NET_ROUND_EVENT_GAME_START, new NetNullMessage());
        peers.Until(() => started);
        // Leaves a client that does not belong here the time to go back to the menu.
        Seconds(3);
        Assert.Equal((stays ? "Bare" : Global.MENU_SCENE_NAME, stays, true),
            (Scenes.Active.Name, NetworkClient.active, LoadScreen.IsClear));
    }

    void AskForPassword()
    {
        Say(NET_MEMBER_AUTH_REQUEST, new NetAuthRequestMessage(false, null, requestPassword: true));
        peers.Until(static () => Prompt != null);
        // The dialog can exist before the loading screen has gone, so both are awaited before a
        // test types or clicks.
        Until(static () => LoadScreen.IsClear);
    }

    void ReadReportAndPlay(string reason)
    {
        peers.Until(() => reports.Count > 0);
        Until(static () => Director.ShowingModal && LoadScreen.IsClear);
        // The password dialog must be gone, not merely covered by the report.
        Assert.Null(Prompt);
        Director.GetCurrentModalOfType<ModalHandler>()!.ForceConfirm();
        Seconds(3);
        Assert.False(Director.ShowingModal);
        Play();
        // Checked after a local game has started, so a report that came twice, or one caused by
        // hosting, would show here.
        Assert.Equal([reason], reports);
    }

    void Say(short code, MessageBase message) => server.Send(RawPeer.Message(code, message.Serialize));
}
