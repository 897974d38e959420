using KZ.App;
using KZ.Core;
using KZ.Gamemodes;
using KZ.Menu;
using KZ.Platform.Lobby;
using KZ.UI;
using KZ.UI.Menu;
using static KZ.UI.Bruisers.BruiserUtils;

namespace Tests.game.menus;

/// <summary>The whole game at its title, with keyboard and mouse as player 0 and pads as players 1 and up.</summary>
public abstract class LocalTest() : GameTest(GameStart.Options("-headless"), boot: false)
{
    protected const GamepadButton A = GamepadButton.South, B = GamepadButton.East;

    Gamepad[] pads = [];

    protected Hands Hands { get; private set; } = null!;

    protected static LocalBruiserSetupTracker Players => LobbyManager.Instance!.LocalBruisers;
    protected static LobbyState.State LobbyIs => LobbyManager.Instance!.LobbyStates.CurrentState;
    protected static MenuHandlerGamemodes Modes => Find.All<MenuHandlerGamemodes>(inactive: true).Single();
    protected static bool Counting => Find.All<StartGameCountdown>().Exists(static countdown => countdown.CountdownActive);
    protected static string Selected => EventSystem.Current!.Selected.Live()?.Name ?? "";

    protected static GameModeSetupConfiguration Offer =>
        Global.Instance.Resources!.GetData<GameModeSetupConfiguration>(GameModeSetupConfiguration.DefaultGameSetupConfig)!;

    /// <summary>The innermost page that has the focus.</summary>
    protected static string Page => Find.All<BaseMenuScreen>().FindLast(static page => page.HasFocus).Live()?.Name ?? "";

    /// <summary>A letter for each slot up to the last that is taken: '-' free, 'd' designing, 'R' ready.</summary>
    protected static string Slots => string.Concat(Players.PlayerInfo.Select(static player => "-dR"[(int)player.CurrentState])).TrimEnd('-');

    protected Gamepad Pad(int player) => pads[player - 1];

    protected void AtTitle(int padCount = 1)
    {
        Hands = new Hands();
        pads = [Hands.Pad, .. Enumerable.Range(2, padCount - 1).Select(static n => InputDevices.Plug(new Gamepad($"pad {n}")))];
        Until(static () => GameStart.Done);
        UntilPage("Main");
    }

    /// <summary>Pad 1 has opened the page, the other pads have joined, and so many from the first on are ready.</summary>
    protected void AtLocal(int padCount = 1, int ready = 0)
    {
        AtTitle(padCount);
        Press(1, A);
        UntilPage("Local");
        for (var player = 2; player <= padCount; player++) Press(player, A);
        for (var player = 1; player <= ready; player++) Press(player, A);
    }

    protected static void UntilPage(string name) =>
        Until(() => Page == name && LoadScreen.IsClear && Find.ByName(name) != null && Find.All<BaseMenuScreen>()
            .Exists(page => page.Name == name && page.IsInputEnabled), 60);

    protected void Press(int player, params GamepadButton[] buttons)
    {
        foreach (var button in buttons) Hands.Push(button, Pad(player));
    }

    protected void ClickPrompt(InputMapActions action) =>
        Hands.Click(PersistantButtonController.Current!.buttons.Find(entry => entry.action == action)!.element);

    protected static bool PromptShows(InputMapActions action) => PersistantButtonController.Current!.CurrentlyShownInputs.Contains(action);

    /// <summary>Steps the mode row to a mode, as a push to the right does.</summary>
    protected static void Choose(GameModeEnum mode)
    {
        for (var steps = 0; Modes.CurrentGamemode != mode; steps++)
        {
            Assert.True(steps < 10, $"{mode} is not offered");
            Modes.ChangeValue(forward: true);
        }
    }

    /// <summary>Leaves the match as the pause does, and waits for the page.</summary>
    protected static void BackToLocal()
    {
        Global.Instance.WireManager!.DisconnectSelf();
        SceneLoader.LoadMainMenuWithLoadingScreen();
        UntilPage("Local");
    }

    protected static LocalPlayerInfomationCache[] Joined => [.. Players.PlayerInfo.Where(static player => player.CurrentState != PlayerState.InActive)];
}
