/*
 * Puts modal dialogs up, answers them with simulated pad and mouse input, and checks which answer
 * arrives, what is selected afterwards and whether the dialog is gone. Ask and Open raise a dialog
 * through Director; the callbacks of Ask write into the shared answers list, which the tests
 * compare at the end. Several tests let 0.2 to 0.4 seconds pass between opening and pressing,
 * because a press that comes right after the opening is meant to be ignored. The remaining cases
 * cross dialogs with loading screens, the platform's own dialog, scene loads and disconnects.
 */
using KZ.Content.Interface;
using KZ.Core;
using KZ.Core.UI;
using KZ.Networking.Messaging.Messages;
using KZ.UI;
using LV.CorePlatform.Utils;

namespace Tests.game.ui;

public sealed class DialogTests : ScreenTest
{
    /// <summary>
    /// xUnit builds a new instance for each test case, so the list starts empty every time.
    /// </summary>
    readonly List<string> answers = [];

    // The platform itself shows none without a window.
    static PlatformSystemMessenger SystemDialog => Find.First<PlatformSystemMessenger>()!;

    /// <summary>
    /// Both callbacks append, so a test sees the number and order of answers too: a press delivered
    /// twice would leave two entries.
    /// </summary>
    void Ask() => Director.CreateYesNoModal("Title", "Body", "YES", "NO", () => answers.Add("yes"), () => answers.Add("no"));

    /// <summary>
    /// A null template falls back to the default one. Parameters and actions are handed on
    /// unchecked, which lets a test pass values of the wrong type or an action that throws.
    /// </summary>
    static void Open(string? template, List<object?>? parameters = null, params Action[] actions) => Director.CreateNewModal(false,
        new ModalSpawnParameters(0, "Title", "Body", "Fine", parameters, actions)
        {
            ModalPrefab = Director.TemplateOf(template ?? Modals.DefaultKey),
        });

    static void AnswerSystemDialog()
    {
        // The option is activated by a call, not by a press, so no input can leak into the game's
        // own dialog. The frames after it let that dialog come up before the caller looks for it.
        SystemDialog.ActivateOption(0);
        Frames(3);
    }

    [Theory]
    [InlineData("Accept", "yes")]
    [InlineData("Cancel", "no")]
    [InlineData("click", "no")]
    [InlineData("prompt", "no")]
    public void One_press_answers_a_dialog_in_a_stopped_game_and_the_focus_comes_back(string press, string answer)
    {
        StopTime();
        Ask();
        // The press that opened it, and clicks on what lies behind.
        Hands.Push(GamepadButton.South);
        // The South press just before must be swallowed. If it counted, the dialog would already
        // be answered and YES would not be selected below.
        Seconds(0.3);
        Hands.Click(Named<Button>("TEST_PLAY"));
        Assert.Equal("YES", Selected);

        // Accept and Cancel go through the pad, click hits the NO button itself, and prompt clicks
        // the picture of the cancel prompt, so three different routes must all end in "no".
        if (press == "click") Hands.Click(Named<Button>("NO"));
        else if (press == "prompt") Hands.Click(Named<Image>("Prompt Cancel"));
        else Hands.Push(press == "Accept" ? GamepadButton.South : GamepadButton.East);
        Frames(4);
        Assert.Equal([answer], answers);
        Assert.Equal(("Options", "TEST_PLAY", false), (Page, Selected, Director.ShowingModal));
    }

    [Fact]
    public void An_answer_that_opens_a_page_keeps_that_pages_selection()
    {
        // The action pushes a page while the dialog is closing. The dialog must not then put the
        // selection back to TEST_PLAY, which had it before.
        Open(null, null, () => Menu.PushScreen(Menu.allMenuScreens[1]));
        Seconds(0.2);
        Hands.Push(GamepadButton.South);
        Settle();
        Assert.Equal("TEST_STAGE:1", Selected);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Stacked_dialogs_end_from_the_top_and_none_stays_behind(bool killWhenOverridden)
    {
        Ask();
        Ask();
        Director.GetCurrentModalOfType<ModalConfirmDeny>()!._KillWhenOverrided = killWhenOverridden;
        Seconds(0.2);
        // The action throws only when the dialog is answered, so the expected error is registered
        // before the presses. The dialog has to close in spite of it.
        Open(null, null, static () => throw new InvalidOperationException("a faulty action"));
        Expect("a faulty action");
        // With false, two presses are needed: the first ends the faulty dialog, the second answers
        // a question, and answers holds a single "yes" although Ask ran twice. With true, the
        // question below has been dropped, one press is enough and answers stays empty.
        for (var i = killWhenOverridden ? 1 : 0; i < 2; i++)
        {
            Seconds(0.2);
            Hands.Push(GamepadButton.South);
        }
        Frames(4);
        Assert.Equal(killWhenOverridden ? [] : ["yes"], answers);
        Assert.Equal((false, "TEST_PLAY"), (Director.ShowingModal, Selected));
    }

    [Fact]
    public void A_dialog_outlives_a_loading_screen()
    {
        Ask();
        LoadScreen.ShowLoadingScreen();
        Until(static () => LoadScreen.LoadScreenActive && !LoadScreen.ShowFadeActive);
        // This press must be lost; the dialog comes back unanswered and the list ends with one
        // entry, not two.
        Hands.Push(GamepadButton.South);
        // Find.First passes over inactive objects unless told otherwise, so this shows the dialog
        // switched off, while the later return of YES shows it was kept.
        Assert.Null(Find.First<ModalHandler>());
        LoadScreen.HideLoadingScreen();
        Until(static () => Selected == "YES");
        Hands.Push(GamepadButton.South);
        Assert.Equal(["yes"], answers);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Canvases_hidden_behind_a_dialog_come_back(bool byLoadingScreen)
    {
        var timer = MenuKit.Canvas("Timer", SortingOrders.Hud).Get<Canvas>()!;
        SystemDialog.ShowOK("Hello", null);
        Frames(2);
        Ask();
        // The question waits while the platform's dialog is up. Only once that one is answered
        // does it appear and hide the timer's canvas.
        Assert.Null(Find.First<ModalHandler>());
        AnswerSystemDialog();
        Assert.Equal((true, true), (Find.First<ModalHandler>() != null, timer.Hidden));
        // Either way takes the dialog off the screen without an answer, so the canvas must return
        // and neither callback may run.
        if (byLoadingScreen) LoadScreen.ShowLoadingScreen();
        else Director.FlushModals();
        Until(() => !timer.Hidden);
        Assert.Empty(answers);
    }

    [Fact]
    public void A_system_dialog_keeps_pad_and_mouse_from_the_page()
    {
        SystemDialog.ShowOK("Hello", null);
        Frames(2);
        Hands.Click(Named<Button>("TEST_PLAY"));
        Hands.Push(GamepadButton.South);
        Frames(3);
        // Either input alone would open the Stages page if nothing lay over the button.
        Assert.Equal("Options", Page);
    }

    [Theory]
    [InlineData(UIDirector.ConfirmDenyKey)]
    [InlineData(UIDirector.ImageModalKey)]
    [InlineData(Modals.PasswordKey)]
    [InlineData(Modals.PeripheralKey)]
    public void Wrong_parameters_leave_a_dialog_that_can_be_closed(string template)
    {
        // These values fit no template; the password dialog, for one, takes a delegate, a bool and
        // a string.
        Open(template, [2.5, "x", 3, 4]);
        Seconds(0.2);
        Hands.Push(GamepadButton.East);
        Assert.False(Director.ShowingModal);
    }

    [Fact]
    public void The_password_typed_on_the_screens_keys_reaches_its_receiver()
    {
        // The cast makes the list hold a UsePasswordDel and not another delegate type with the
        // same signature.
        Open(Modals.PasswordKey, [(ModalPasswordInput.UsePasswordDel)answers.Add, false, "No"]);
        Seconds(0.4);
        // The text grows as "z", then "zO" after the change of case, then "zO7", and the erase key
        // takes the 7 away. The East press that follows neither closes the dialog nor alters the
        // text.
        foreach (var key in new[] { "z", "Aa", "o", "7", "MODAL_PASSWORD_ERASE" }) Hands.Click(Named<Button>(key));
        Hands.Push(GamepadButton.East);
        Hands.Click(Named<Button>("CONFIRM"));
        Assert.Equal(["zO"], answers);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.1)]
    [InlineData(1.5)]
    public void A_disconnect_before_or_behind_the_loading_screen_ends_in_one_dialog_and_the_menu(double secondsIntoLoading)
    {
        Play();
        var closed = 0;
        Director.OnDisconnectUIClosed += () => closed++;
        // Zero means a disconnect with no loading screen at all; the other cases disconnect 0.1
        // and 1.5 seconds into one.
        if (secondsIntoLoading > 0) LoadScreen.ShowLoadingScreen(60);
        Seconds(secondsIntoLoading);
        // The first reason has an unclosed size tag and 10,000 letters, to show that no text can
        // leave the dialog. The second comes at once and must not stack another dialog: a single
        // press has to end everything, with closed at 1.
        Director.DisplayDisconnectModal("<size=999>" + new string('x', 10_000));
        Director.DisplayDisconnectModal("DISCONNECT_DEFAULT");
        Until(static () => Find.First<ModalImageText>() is { TakesAnswers: true } && LoadScreen.IsClear, 5);
        Seconds(0.5);
        Assert.DoesNotContain(TextCheck.Faults(Director.Transform), static fault => fault.Contains("leaves"));
        Hands.Push(GamepadButton.North);
        Until(static () => Scenes.Active.Name == Global.MENU_SCENE_NAME && LoadScreen.IsClear);
        Assert.Equal((1, false, 0f), (closed, Director.ShowingModal, GlobalCamera.Current!.BlurTarget));
    }

    [Fact]
    public void An_unanswered_disconnect_outlives_a_scene_load_but_not_a_new_session()
    {
        Director.DisplayDisconnectModal("DISCONNECT_DEFAULT");
        Scenes.Load(Scenes.Active.Name);
        Frames(5);
        Assert.True(Director.ShowingModal);
        // A reload of the scene keeps the dialog, but a new match makes the old disconnect
        // meaningless and has to remove it.
        Play();
        Assert.False(Director.ShowingModal);
    }

    [Fact]
    public void Every_reason_for_a_disconnect_fits_its_dialog_in_every_language()
    {
        Window.Set(2560, 1080, false);
        var reasons = Languages.GetTable().Keys.Where(static key => key.StartsWith("DISCONNECT_") || key.StartsWith("MATCHMAKING_ERROR_"));
        // ToList copies the keys before the loop starts, so switching the language inside it
        // cannot disturb the enumeration.
        foreach (var reason in reasons.Except(["DISCONNECT_GAME_COMPLETE"]).ToList())
            foreach (var locale in Languages.Available)
            {
                Languages.Selected = locale;
                Director.DisplayDisconnectModal(reason);
                Frames(2, 0.2);
                Assert.Empty(TextCheck.Faults(Director.Transform));
                // Without the flush the next reason would meet a dialog that is still open instead
                // of getting its own.
                Director.FlushModals();
            }
    }

    [Fact]
    public void An_unknown_sound_is_reported_once()
    {
        foreach (var key in new[] { "COUNTDOWN_1", "nothing", "nothing" }) Director.PlayTriggeredAudio(new NetServerMessage(key, 1));
        // Single fails on none as well as on two: the known key must not complain, and the
        // repeated unknown one only the first time.
        Assert.Single(Complaints, static line => line.Contains("audio no encontrado"));
    }
}
