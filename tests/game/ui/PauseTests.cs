using KZ.Core;
using KZ.NetworkedInput;
using KZ.Platform.Lobby;
using KZ.Platform.Utils;
using KZ.Show;
using KZ.UI;
using KZ.UI.Menu;
using Skein.Components;
using Skein.Contexts;
using Skein.Messaging;
using Skein.Messaging.Messages;
using Skein.Utils;
using Voriz;
using static KZ.Networking.Messaging.MessageCodes;

namespace Tests.game.ui;

public sealed class PauseTests : MatchScreenTest
{
    static float Blur => GlobalCamera.Current!.BlurTarget;

    void Paused()
    {
        Hands.Push(GamepadButton.Start);
        Seconds(1.2);
        Assert.True(PauseManager.IsPaused);
    }

    [Fact]
    public void Any_player_stops_the_game_behind_a_blur_and_only_the_page_resumes_it()
    {
        Melee();
        Hands.Push(GamepadButton.Start);
        Seconds(0.5);
        Assert.InRange(Clock.Scale, 0.3f, 0.7f);
        Seconds(0.7);
        Hands.Push(GamepadButton.Start);
        Assert.Equal((true, 0f, 1f, true), (PauseManager.IsPaused, Clock.Scale, Blur, NetUtils.GetMembers()[0].Paused));
        Assert.Equal(["Paused", "Resume", "Restart", "Leave"], Seen(SortingOrders.Pause));

        // Escape is Cancel and Pause at once.
        Hands.Type(Key.Escape);
        Hands.Type(Key.Escape);
        Seconds(1.2);
        Assert.True(Monkey.GameRuns);
        Assert.False(NetUtils.GetMembers()[0].Paused);
        Hands.Type(Key.Escape);
        Seconds(1);
        Assert.True(PauseManager.IsPaused);
    }

    [Theory]
    [InlineData(GamepadButton.South, false)]
    [InlineData(GamepadButton.East, false)]
    [InlineData(GamepadButton.South, true)]
    [InlineData(GamepadButton.East, true)]
    public void The_press_that_resumes_makes_nobody_jump_or_duck(GamepadButton button, bool room)
    {
        Melee();
        if (room) (NetMemberContext.LocalHostedGame, KZ.Online.KZConexionDirecta.AnfitrionEnRed) = (false, true);
        var inputs = Bruiser(1).inputHandler!;
        Hands.Pad.Queue(new GamepadState { LeftStick = Vector2.UnitX });
        Frames(2);
        Paused();
        Assert.Equal((room ? 1 : 0, 0), (Clock.Scale, inputs.GetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT)));

        Assert.False(Reaches());
        Assert.False(PauseManager.IsPaused);
        Assert.True(Reaches());

        bool Reaches()
        {
            var reached = false;
            for (var frame = 0; frame < 60; frame++)
            {
                Hands.Pad.Queue(frame < 10 ? default(GamepadState).With(button) : default);
                Frames(1);
                reached |= inputs.GetDigitalInput(InputState.INPUT_JUMP) || inputs.GetDigitalInput(InputState.INPUT_DUCK);
            }
            return reached;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_holds_on_through_the_pause_of_another_still_does_and_who_lets_go_does_not(bool room)
    {
        Melee();
        if (room) (NetMemberContext.LocalHostedGame, KZ.Online.KZConexionDirecta.AnfitrionEnRed) = (false, true);
        Hands.Pad.Queue(default(GamepadState).With(GamepadButton.LeftShoulder).With(GamepadButton.RightShoulder));
        Frames(2);
        Assert.Equal((true, true), Grabs());
        Hands.Type(Key.Escape);
        Seconds(1.2);
        Hands.Pad.Queue(default(GamepadState).With(GamepadButton.RightShoulder));
        Hands.Type(Key.Escape);
        Seconds(1.2);
        Assert.False(PauseManager.IsPaused);
        Assert.Equal((false, true), Grabs());

        (bool, bool) Grabs() => (Bruiser(1).inputHandler!.GetDigitalInput(InputState.INPUT_GRAB_LEFT),
            Bruiser(1).inputHandler!.GetDigitalInput(InputState.INPUT_GRAB_RIGHT));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_still_fights_when_another_pauses_or_loses_a_pad_neither_leaves_nor_resumes(bool lostPad)
    {
        Gamepad friend = new("friend");
        Pair(friend);
        Melee(players: 3);
        KZUIInputHandler.Current!.AllowedInputPlayerID = [0, 1, 2];
        if (lostPad)
        {
            InputDevices.Pull(Hands.Pad);
            // Without a picture the platform shows no dialog by itself.
            SystemMessenger.Instance!.ShowOK("Gone", Pause.OnDismissDisconnectWarning);
        }
        else
        {
            Hands.Push(GamepadButton.Start);
        }
        for (var blow = 0; blow < 20; blow++)
        {
            friend.Queue(new GamepadState { LeftStick = -Vector2.UnitY });
            Seconds(0.05);
            friend.Queue(default(GamepadState).With(GamepadButton.South));
            Seconds(0.05);
            // A punch with the mouse, whose pointer may be anywhere.
            if (!lostPad && blow == 4) Hands.Click(Find.ByName("PAUSE_RESUME")!.Transform);
        }
        friend.Queue(default);
        Assert.Equal((true, lostPad, "PAUSE_RESUME"),
            (PauseManager.IsPaused, SystemMessenger.Instance!.ShowingMessage, EventSystem.Current!.Selected!.Name));

        // Who has paused needn't wait.
        if (lostPad) Seconds(0.6);
        Hands.Push(lostPad ? GamepadButton.South : GamepadButton.East, lostPad ? friend : Hands.Pad);
        Assert.Equal((lostPad, false), (PauseManager.IsPaused, SystemMessenger.Instance.ShowingMessage));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    [InlineData(0, -1)]
    public void A_stick_that_is_held_and_turned_while_the_pause_comes_up_chooses_nothing_and_the_next_push_does(float x, float y)
    {
        Melee();
        for (var pause = 0; pause < 2; pause++)
        {
            Hold(Vector2.UnitY, 0.2);
            Hold(Vector2.UnitY, 0.1, GamepadButton.Start);
            for (var turned = 0f; turned <= 1; turned += 0.2f) Hold(Vector2.Lerp(Vector2.UnitY, new Vector2(x, y), turned), 1 / 60.0);
            Hold(new Vector2(x, y), 0.2);
            Hold(default, 0.1);
            Assert.Equal((true, "PAUSE_RESUME"), (PauseManager.IsPaused, EventSystem.Current!.Selected!.Name));
            Hold(-Vector2.UnitY, 0.1);
            Assert.Equal("PAUSE_RESTART", EventSystem.Current.Selected!.Name);
            Hold(default, 0.1, GamepadButton.East);
            Hold(default, 1.2);
        }

        void Hold(Vector2 stick, double seconds, GamepadButton? button = null)
        {
            GamepadState state = new() { LeftStick = stick };
            Hands.Pad.Queue(button is { } pressed ? state.With(pressed) : state);
            Seconds(seconds);
        }
    }

    [Fact]
    public void Who_runs_on_when_a_question_comes_up_chooses_no_answer()
    {
        Melee();
        Hands.Pad.Queue(new GamepadState { LeftStick = Vector2.UnitX });
        Seconds(0.2);
        DialogScene.Open("question");
        Seconds(0.7);
        Assert.Equal("YES", EventSystem.Current!.Selected!.Name);
    }

    [Fact]
    public void A_stick_that_never_rests_steers_the_pause_of_another_only_half_a_second_after_Start()
    {
        Gamepad worn = new("worn");
        Pair(worn);
        Melee(players: 3);
        KZUIInputHandler.Current!.AllowedInputPlayerID = [0, 1, 2];
        var pushed = new GamepadState { LeftStick = new Vector2(0, -0.6f) };
        worn.Queue(pushed);
        Paused();
        Seconds(0.5);
        Assert.Equal("PAUSE_RESUME", EventSystem.Current!.Selected!.Name);
        worn.Queue(pushed.With(GamepadButton.Start));
        // Whoever still walks lets go in this time, and the others needn't wait for it.
        Seconds(0.4);
        Assert.Equal("PAUSE_RESUME", EventSystem.Current.Selected!.Name);
        Hands.Push(GamepadButton.DpadDown);
        Assert.Equal("PAUSE_RESTART", EventSystem.Current.Selected!.Name);
        Seconds(0.3);
        Assert.Equal("PAUSE_LEAVE", EventSystem.Current.Selected!.Name);
    }

    [Theory]
    [InlineData("loading screen")]
    [InlineData("round over")]
    [InlineData("game ended")]
    [InlineData("dialog")]
    [InlineData("leave")]
    public void A_blocker_ends_the_pause_and_forbids_the_next_with_one_message_a_change(string blocker)
    {
        Melee();
        Leave();
        Melee();
        var told = new List<bool>();
        NetMessenger.RegisterFromClientHandler<NetBoolMessage>(NET_CLIENT_PAUSE_STATE_CHANGED, (message, _) => told.Add(message.Value));
        Paused();
        switch (blocker)
        {
            case "loading screen": LoadScreen.ShowLoadingScreen(); break;
            case "round over": Bruiser(0).actorState = Actor.ActorState.Dead; break;
            case "game ended": NetRoundOrganiser.Instance!.InvokeOnGameEnded(); break;
            case "dialog": DialogScene.Open("question"); break;
            default: Pause.OnReturnToMenu(); break;
        }
        Seconds(1.2);
        Hands.Push(GamepadButton.Start);
        Frames(2);
        Assert.False(PauseManager.IsPaused);
        Assert.Equal([true, false], told);
        Assert.Empty(Seen(SortingOrders.Pause));
    }

    [Fact]
    public void The_mouse_restarts_and_leaves_and_nobody_pauses_in_the_menu()
    {
        Melee();
        var before = Bruiser(0);
        Paused();
        Hands.Click(Find.ByName("PAUSE_RESTART")!.Transform);
        Until(() => before == null);
        UntilRound();
        Assert.True(Monkey.GameRuns);

        Paused();
        Hands.Click(Find.ByName("PAUSE_LEAVE")!.Transform);
        UntilMenu();
        Seconds(1);
        Pause.SetPaused(true);
        Assert.True(Monkey.GameRuns);
    }

    [Fact]
    public void A_restart_that_comes_too_late_opens_the_loading_screen_again()
    {
        Melee();
        Paused();
        Pause.OnRestartRound();
        Bruiser(0).actorState = Actor.ActorState.Dead;
        Until(static () => LoadScreen.LoadScreenActive);
        Until(static () => LoadScreen.IsClear, seconds: 2);
    }

    [Fact]
    public void A_hosted_lobby_game_eases_to_the_paces_of_the_time_manager()
    {
        Melee();
        var time = GlobalManager.I!.TimeManager!;
        LobbyManager.Instance!.LobbyStates.CurrentState = LobbyState.SetStates.Playing;
        (time.GamePlayTime, time.PauseTime) = (1.5f, -1);
        Seconds(0.6);
        Assert.Equal(1.5f, Clock.Scale);
        Paused();
        Assert.InRange(Clock.Scale, 0.2f, 0.35f);
        Seconds(0.4);
        Assert.Equal(0, Clock.Scale);
    }

    [Theory]
    [InlineData("the same pad", 1)]
    [InlineData("an idle pad", 2)]
    [InlineData("an idle pad", 2, 0)]
    [InlineData("another player", 1)]
    [InlineData("the mouse", 1)]
    public void A_pulled_pad_pauses_and_an_idle_one_that_answers_keeps_its_bruiser_in_later_rounds(string answering, int steering, int loser = 1)
    {
        Gamepad idle = new("idle"), spare = new("spare");
        Pair(idle, spare);
        // Player 0 has a keyboard, too.
        if (loser == 0) KZ.Input.EngineInputSystemManager.Instance.AddDevice(Hands.Pad, 0, clearOld: false);
        Melee();
        InputDevices.Pull(spare);
        Frames(2);
        Assert.False(PauseManager.IsPaused);
        // The player who answered an earlier dialog has no say in the next.
        SystemMessenger.Instance!.ShowOK("Earlier", null);
        Seconds(1.2);
        Hands.Push(GamepadButton.South, idle);
        Frames(2);

        InputDevices.Pull(Hands.Pad);
        // Without a picture the platform shows no dialog by itself.
        SystemMessenger.Instance.ShowOK("Gone", Pause.OnDismissDisconnectWarning);
        Seconds(1.2);
        if (answering == "the same pad") InputDevices.Plug(Hands.Pad);
        Frames(2);
        if (answering == "another player") Hands.Type(Key.Space);
        else if (answering == "the mouse") Hands.Click(Find.First<PersistantButtonAction>()!);
        else Hands.Push(GamepadButton.South, answering == "an idle pad" ? idle : Hands.Pad);
        Seconds(0.2);
        Assert.Equal((false, true), (SystemMessenger.Instance.ShowingMessage, PauseManager.IsPaused));
        Assert.Equal(steering, Steering());

        var before = Bruiser(loser);
        Pause.OnRestartRound();
        Until(() => before == null);
        UntilRound();
        Assert.Equal(steering, Steering());
        InputDevices.Plug(Hands.Pad);
        (steering == 2 ? idle : Hands.Pad).Queue(default(GamepadState).With(GamepadButton.East));
        Frames(3);
        Assert.True(Bruiser(loser).inputHandler!.GetDigitalInput(InputState.INPUT_DUCK));

        int Steering() => KZ.Input.EngineInputSystemManager.Instance.GetUserIndex(Bruiser(loser).InputPlayer);
    }
}
