/*
 * Drives the system dialogs with two simulated gamepads, and checks the forced return to the menu
 * and the save icon. Ask opens a question whose callbacks append to the shared answers string, so
 * that string shows both which callback ran and whether it ran more than once. Press queues one
 * state for each pad and then runs four frames, which gives the dialog time to react and close.
 */
using KZ.Content;
using KZ.Core;
using KZ.Menu;
using KZ.Platform.Utils;
using LV.CorePlatform;
using Wire;

namespace Tests.game.boot;

public sealed class SystemMessageTests : TitleTest
{
    readonly Gamepad[] pads = [new(), new()];
    string answers = "";

    static SystemMessenger Dialog => SystemMessenger.Instance!;

    /// <summary>
    /// The two strings are the buttons that each pad holds in the same frame. With "B" and "A" the
    /// first pad decides, giving "no"; with "AB" on one pad yes wins over no. In an OK dialog B
    /// confirms as well.
    /// </summary>
    [Theory]
    [InlineData("", "A", true, "yes", 1)]
    [InlineData("B", "A", true, "no", 0)]
    [InlineData("AB", "", true, "yes", 0)]
    [InlineData("B", "", false, "ok", 0)]
    public void The_first_player_who_presses_answers_once(string first, string second, bool question, string answer, int pad)
    {
        Pair(pads);
        if (question) Ask();
        else Dialog.ShowOK("Well", () => answers += "ok");
        Press(first, second);
        Assert.Equal((answer, false), (answers, Dialog._messageCanvas.Enabled));
        Assert.Equal(KZ.Input.EngineInputSystemManager.Instance.FindUserWithDevice(pads[pad]), Dialog.LastControllerInput);
    }

    [Fact]
    public void The_press_that_opens_a_dialog_does_not_answer_it()
    {
        // The dialog opens inside the handler of the press itself, so the button is still down
        // when the dialog appears. It must stay open with no answer.
        Pair(pads);
        ((KZ.Input.KerfuffleZooInputControls)pads[0].User!.Actions!).UI.Submit.Performed += _ => Ask();
        Press("A", "");
        Assert.Equal(("", true), (answers, Dialog._messageCanvas.Enabled));
    }

    [Fact]
    public void A_dialog_during_the_start_gets_its_prompts_and_hears_devices_that_have_no_player_yet()
    {
        Restart();
        Until(static () => Global.Initialised);
        // The pad is added without being paired, so it belongs to no user and the dialog reports
        // -1 as the one who answered.
        InputDevices.Add(pads[0]);
        Ask();
        Until(static () => Prompts().SequenceEqual(["YES", "NO"]));
        pads[0].Queue(new GamepadState().With(GamepadButton.East));
        Frames(2);
        Assert.Equal(("no", -1), (answers, Dialog.LastControllerInput));
    }

    [Fact]
    public void Each_dialog_offers_its_own_answers_in_the_players_language()
    {
        Languages.Selected = Languages.Find("de-DE");
        Frames(2);
        Ask();
        // The second dialog is requested while the first is still open. The prompts must stay
        // those of the question until it is answered, and only then change to OK.
        Dialog.ShowOK("Well", null);
        Assert.Equal(["JA", "NEIN"], Prompts());
        Dialog.TriggerOptionA();
        Frames(2);
        Assert.Equal(["OK"], Prompts());
    }

    [Fact]
    public void A_forced_return_leaves_a_stage_for_the_menu_and_does_not_reload_the_menu()
    {
        var warning = Find.First<SystemWarning>()!;
        Play(Arena.Key);
        warning.ForceMenu();
        Until(static () => Scenes.Active.Name == "Menu" && LoadScreen.IsClear);
        Seconds(2);
        Assert.False(NetworkServer.active || NetworkClient.active || LoadScreen.LoadingScreen!._loadingCanvas!.ActiveAndEnabled);

        // Holding the scene object lets the second call be checked by identity: a reload would put
        // a different object in its place.
        var menu = Scenes.Active;
        warning.ForceMenu();
        Seconds(1);
        Assert.Same(menu, Scenes.Active);
    }

    [Fact]
    public void The_save_icon_shows_until_the_last_of_several_saves_has_ended()
    {
        var icon = new GameObject("Icon");
        icon.SetActive(false);
        new GameObject("Logo").Add<AutoSaveLogo>()._SaveLocalObject = icon;
        // Two saves start and one completes, so one is still running and the icon stays. A failed
        // save must count as ended too, or the icon would never go away.
        PlatformEvents.SaveLocalStarted();
        PlatformEvents.SaveLocalComplete();
        PlatformEvents.SaveLocalStarted();
        Frames(3);
        Assert.True(icon.ActiveSelf);
        PlatformEvents.SaveLoadFail(save: true);
        Frames(2);
        Assert.False(icon.ActiveSelf);
    }

    /// <summary>
    /// Counts just the buttons that are active and whose group is fully opaque, so prompts that are
    /// still fading are left out.
    /// </summary>
    static IEnumerable<string> Prompts() => PersistantButtonController.Current!.buttons
        .Where(static entry => entry.element.GameObject.Active && entry.element.GetInParents<ControlGroup>()!.Opacity == 1).Select(static entry => entry.element.text.Text);

    void Ask() => Dialog.ShowYESNO("Again?", () => answers += "yes", () => answers += "no");

    void Press(params string[] buttons)
    {
        for (var i = 0; i < pads.Length; i++)
        {
            var state = new GamepadState();
            // Any letter other than A is read as the East button.
            foreach (var button in buttons[i]) state = state.With(button == 'A' ? GamepadButton.South : GamepadButton.East);
            pads[i].Queue(state);
        }
        Frames(4);
    }
}
