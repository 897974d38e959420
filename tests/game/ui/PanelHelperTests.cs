using KZ.Menu;
using KZ.UI;
using KZ.UI.Utils;
using static KZ.UI.PersistantButtonListener;

namespace Tests.game.ui;

public sealed class PanelHelperTests : GameTest
{
    readonly Gamepad pad = new("pad");
    int presses;

    public PanelHelperTests() => Pair(pad);

    T Listener<T>(GameObject on, ListenType who = ListenType.UIActive) where T : PersistantButtonListener, new() => on.Add<T>(listener =>
    {
        (listener._buttonInfo, listener._listenType) = (new InputMap("UI/Cancel", InputMap.ButtonStyle.button), who);
        listener._onPress.Add(() => presses++);
    });

    void Hold(bool down, double seconds)
    {
        pad.Queue(down ? default(GamepadState).With(GamepadButton.East) : default);
        Seconds(seconds);
    }

    [Theory]
    [InlineData(ListenType.UIActive, 4)]
    [InlineData(ListenType.BruiserInactive, 4)]
    [InlineData(ListenType.BruiserReady, 0)]
    public void A_watched_button_fires_with_each_press_and_repeats_while_held(ListenType who, int expected)
    {
        Listener<PersistantButtonEvent>(new GameObject("Prompt"), who);
        Hold(true, 0.2);
        Hold(false, 0.1);
        Hold(true, 2.3);
        Assert.Equal(expected, presses);
    }

    [Fact]
    public void A_controls_prompt_shows_and_listens_only_while_it_is_selected()
    {
        var page = MenuKit.Canvas("Page", 0);
        Button button = MenuKit.Button(page, "Watched"), other = MenuKit.Button(page, "Other");
        Listener<PersistantButtonSelectable>(button.GameObject);
        foreach (var (selected, total) in ((bool, int)[])[(false, 0), (true, 1), (false, 1)])
        {
            (selected ? button : other).Select();
            Hold(true, 0.1);
            Hold(false, 0.1);
            Assert.Equal((total, selected),
                (presses, PersistantButtonController.Current!.CurrentlyShownInputs.Contains(InputMapActions.Cancel)));
        }
    }

    [Fact]
    public void A_panel_switched_off_while_fading_in_begins_again_clear_and_deaf()
    {
        var panel = MenuKit.Canvas("Panel", 0).GameObject;
        panel.Add<UIFader>();
        var group = panel.Get<ControlGroup>()!;
        Seconds(0.8);
        panel.SetActive(false);
        panel.SetActive(true);
        Frames(2);
        Assert.Equal((true, false, false), (group.Opacity < 0.2f, group.Interactive, group.TakesHits));
        Seconds(1.1);
        Assert.Equal((1, true, true), (group.Opacity, group.Interactive, group.TakesHits));
    }
}
