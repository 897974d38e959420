using KZ.App;
using KZ.Content.Interface;
using KZ.Show;
using KZ.UI;
using static KZ.UI.Bruisers.BruiserUtils;

namespace Tests.game.ui;

/// <summary>Covers every page and dialog of the game, also those that are added later.</summary>
public sealed class PageWalkTests() : GameTest(GameStart.WithoutMenu("-headless"), boot: false)
{
    static void Passes(SortedSet<string> faults) => Assert.True(faults.Count == 0, string.Join('\n', faults.Take(40)));

    PageWalk Walk(Action arrive, params string[] arguments) => new(() =>
    {
        Restart(arguments);
        var hands = new Hands();
        Until(static () => GameStart.Done);
        arrive();
        Frames(2);
        return hands;
    })
    {
        ByFinger = arguments.Contains("-mobile"),
    };

    static void ToMenu()
    {
        SceneLoader.LoadMainMenuWithLoadingScreen();
        Until(static () => Scenes.Active.Name == KZ.Core.Global.MENU_SCENE_NAME && LoadScreen.IsClear);
        Seconds(2);
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(8, true)]
    public void Every_page_of_the_menu_can_be_used_and_read(int joined, bool cups)
    {
        var walk = Walk(ToMenu);
        // The set-up panel is dimmed until a player is ready, and only ready players steer it.
        walk.Prepare["Local"] = hands =>
        {
            var start = Find.ByName(StartGameCountdown.StartButtonName)!.Get<Button>()!;
            var players = KZ.Platform.Lobby.LobbyManager.Instance!.LocalBruisers.PlayerInfo;
            foreach (var (slot, press) in new (int, Action)[] { (0, () => hands.Type(Key.Space)), (1, () => hands.Push(GamepadButton.South)) })
                for (var presses = 0; presses < 2 && players[slot].CurrentState != PlayerState.Ready; presses++) press();
            for (var player = 2; player < joined; player++)
            {
                var pad = InputDevices.Plug(new Gamepad($"pad {player}"));
                Frames(2);
                hands.Push(GamepadButton.South, pad);
            }
            Assert.Equal((true, joined), (start.IsInteractable, players.Count(static player => player.CurrentState != PlayerState.InActive)));
            if (cups) Find.ByName("Cups")!.Get<Button>()!.Clicked.Raise();
            // The tags follow the camera, which is still on its way.
            Seconds(3);
        };
        Passes(walk.Pages());
    }

    [Fact]
    public void Every_page_of_a_match_can_be_used_and_read() => Passes(Walk(static () => Play()).Pages());

    [Fact]
    public void Every_dialog_can_be_used_and_read()
    {
        var walk = Walk(static () => { });
        walk.Prepare[Modals.PasswordKey] = static _ => Find.First<InputField>()!.Text = "secret";
        walk.Parameters[KZ.Core.UI.CostumeMultiModalHandler.Key] = [0, 1, 2, 3, 4, 5, 6, 7];
        Passes(walk.Modals());
        Assert.Contains(Modals.PasswordKey, walk.Walked);
    }

    [Fact]
    public void Every_page_of_a_phones_menu_can_be_used_by_finger()
    {
        var walk = Walk(ToMenu, "-mobile");
        // Only a costume with something on can be saved.
        walk.Fill["Costume editor"] = static () => new Fingers().Tap(Find.ByName("COSTUMES_RANDOM")!.Transform);
        walk.Prepare["Local"] = static _ =>
        {
            new Fingers().Tap(KZ.Menu.PersistantButtonController.Current!.buttons.Find(static entry => entry.action == KZ.Menu.InputMapActions.Accept)!.element);
            Seconds(3);
        };
        Passes(walk.Pages());
    }

    [Fact]
    public void Every_page_of_a_phones_match_can_be_used_by_finger() => Passes(Walk(static () => Play(), "-mobile").Pages());

    [Fact]
    public void The_sample_pages_can_be_used_and_read() => Passes(Walk(static () => MenuScene.Pages()).Pages());

    [Fact]
    public void The_walk_names_what_is_broken()
    {
        var faults = Walk(static () =>
        {
            var menu = MenuKit.Menu(InterfaceRoot.MenuCanvas("Broken"));
            var panel = MenuKit.Panel(MenuKit.Page(menu, "Page", back: false).Transform, "Panel", 600);
            var idle = menu.defaultScreen!.defaultSelection = MenuKit.Button(panel, "Idle");
            idle.Navigation = new Navigation(NavigationMode.Explicit);
            MenuKit.ChoiceRow(panel, "Row", "Short", "Much too long for such a narrow row, by far");
            MenuKit.Button(panel, "Covered");
            MenuKit.Area("Cover", panel.Parent!).GameObject.Add<Image>();
        }).Pages();
        Assert.Superset(
            new HashSet<string>
            {
                "Page: Idle does nothing", "Page: a pad cannot reach Row", "Page: the keys cannot reach Row",
                "Page: the mouse cannot reach Covered", "Page: has no way back from Idle",
                "Page: en at 1024x768: \"Much too long for such a narrow row, by far\" is cut",
            },
            faults.ToHashSet());
    }
}
