/*
 * Walks through the start, the menus and the lobby into a match, using only what a player could
 * touch or press. WholeWayTest holds the shared steps: ReachLocalPage must come first, then the
 * players join and get ready, and StartMatch picks the rows and waits for the round. Menu parts
 * are found by name, so renaming them breaks the way. The derived classes differ in the "-mobile"
 * argument, which decides whether a match has touch controls.
 */
using KZ.App;
using KZ.Canal;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Input;
using KZ.Menu;
using KZ.MobileControls;
using KZ.Movil;
using KZ.Platform.Lobby;
using KZ.UI;
using Voriz;
using static KZ.UI.Bruisers.BruiserUtils;

namespace Tests.game.touch;

/// <summary>From the notice into a match with the window library's own finger events.</summary>
public abstract class WholeWayTest : GameTest
{
    /// <summary>
    /// The start is not run here but left to ReachLocalPage. The fixed size gives the taps a screen
    /// to aim at even though no window is shown.
    /// </summary>
    protected WholeWayTest(params string[] arguments) : base(GameStart.Options(arguments) with { Offscreen = true, Width = 1560, Height = 720 }, boot: false) =>
        Window.Paused = true;

    protected Fingers Fingers { get; } = new();

    protected static Component Prompt(InputMapActions action) => PersistantButtonController.Current!.buttons.Find(entry => entry.action == action)!.element;

    protected static Component Thing(string name) => Find.ByName(name)!.Transform;

    /// <summary>Taps through the notice and the logos to the page on which players join.</summary>
    protected void ReachLocalPage()
    {
        Seconds(3);
        // Makes sure that the notice is really up, so that the taps which follow have something to
        // dismiss.
        Assert.True(KZAvisoLegal.Activo);
        while (!GameStart.Done) Fingers.Tap(ScreenArea.Size / 2);
        Until(static () => Find.ByName("Local") != null);
        Seconds(2);
        Fingers.Tap(Thing("Local"));
        Seconds(4);
    }

    /// <summary>Taps the arrow of a row until it shows a text, and starts.</summary>
    protected void StartMatch(params (string Row, string Text)[] choices)
    {
        foreach (var (row, text) in choices)
        {
            var taps = 0;
            // No tap is made if the text already shows. Otherwise the arrow is tapped up to 39
            // times, so a text missing from the row fails with a message and does not loop for
            // ever.
            while (!Thing(row).GetAllInChildren<Label>().Exists(label => label.Text == text))
            {
                Assert.True(++taps < 40, $"{row} never shows {text}");
                Fingers.Tap(Thing(row).Transform.FindDeep("Arrow Right")!);
                Seconds(0.1);
            }
        }
        Fingers.Tap(Thing(StartGameCountdown.StartButtonName));
        UntilRound(60);
    }

    protected static void Press(Gamepad pad)
    {
        // The button stays down for a tenth of a second and is then released, with a pause so that
        // the next call counts as a new press.
        pad.Queue(default(GamepadState).With(GamepadButton.South));
        Seconds(0.1);
        pad.Queue(default);
        Seconds(0.4);
    }
}

/// <summary>On a phone.</summary>
public sealed class WholeWayTests() : WholeWayTest("-mobile")
{
    [Fact]
    public void Taps_alone_lead_from_the_title_into_waves_and_back()
    {
        ReachLocalPage();
        Fingers.Tap(Prompt(InputMapActions.Accept));
        Seconds(0.5);
        StartMatch(("Mode", "Waves"), ("Stage", "Arena"));
        Assert.Equal((GameModeEnum.Waves, Arena.Key), (KZ.Networking.Utils.KZNetUtils.GetCurrentMode(), Scenes.Active.Name));

        // The controls are there from the start, and move the bruiser.
        var bruiser = Actor.CachedActors.Single(static actor => actor.playerControllerId == 0);
        var at = bruiser.bodyHandeler.Hips.Position;
        var stick = Hands.OnScreen(MobileTouchControls.Instance!.stick!);
        // The controls are half opaque during play, so twice the opacity is 1.
        Assert.Equal(1, MobileTouchControls.Instance.Get<ControlGroup>()!.Opacity * 2);
        // 0.3 of the width is 0.6 of the half width, well up from the middle, and is held for a
        // second.
        Fingers.Down(stick.Centre + new Vector2(0, stick.Width * 0.3f));
        Seconds(1);
        Assert.True(Vector3.Distance(at, bruiser.bodyHandeler.Hips.Position) > 1);
        Fingers.Up();

        Fingers.Tap(Array.Find(MobileTouchControls.Instance.buttons, static button => button.Name == "Pause")!);
        Seconds(1);
        Assert.True(KZ.UI.Menu.PauseManager.IsPaused);
        Fingers.Tap(Find.All<Button>().Find(static button => button.Name == "PAUSE_LEAVE")!);
        // The scene's name alone is not enough: the load screen must be gone too.
        Until(static () => Scenes.Active.Name == KZ.Core.Global.MENU_SCENE_NAME && LoadScreen.IsClear);
    }

    [Fact]
    public void Two_thumbs_win_a_round_against_a_pad()
    {
        var pad = new Gamepad { Description = new DeviceDescription { Interface = "Radio", Product = "Pad" } };
        ReachLocalPage();
        InputDevices.Plug(pad);
        Press(pad);
        Seconds(0.5);
        // The window that asks how to use the pad offers the shared use of screen and pad as its
        // second button.
        Fingers.Tap(Find.First<KZVentanaMandos>()!.GetAllInChildren<Button>()[1]);
        Assert.Equal(KZVentanaMandos.Uso.PantallaYMando, KZVentanaMandos.Eleccion);
        // User 1 is the pad's, which leaves user 0 to the player at the screen.
        Assert.Equal(1, EngineInputSystemManager.Instance.GetUserIndexWithSpecificDevice(pad));
        Seconds(0.5);
        Fingers.Tap(Prompt(InputMapActions.Accept));
        // How many presses it takes to get ready is left open, up to three; more could go past
        // Ready.
        for (var presses = 0; presses < 3 && LobbyManager.Instance!.LocalBruisers.PlayerInfo[1].CurrentState != PlayerState.Ready; presses++) Press(pad);
        StartMatch(("Mode", "Melee"), ("Stage", "Arena"));

        // Capturing first keeps the layout as it is and changes nothing but the simplified flag.
        var layout = TouchControlsLayout.Capture(MobileTouchControls.Instance!);
        layout.simplified = true;
        layout.ApplyTo(MobileTouchControls.Instance!, showHidden: false);
        List<int>? winners = null;
        // Copied when the round ends, because the loop below may only look after that.
        GameManagerNew.OnRoundEnd += () => winners = [.. GameManagerNew.Instance!.ActiveGameMode!.GetRoundWinners().Select(static crew => crew.CrewID)];
        var bruiser = Actor.CachedActors.Single(static actor => actor.playerControllerId == 0);
        var crew = bruiser.crewID;
        var thumbs = new Thumbs(Fingers, bruiser);
        // Each Play moves the thumbs and runs one frame, so the clock advances. After 120 s
        // without a winner the loop gives up and the check fails on null.
        for (var end = Clock.Now + 120; winners is null && Clock.Now < end;) thumbs.Play();
        Assert.Equal([crew], winners);
        Assert.Equal([crew], winners);
    }
}

/// <summary>On a computer with a touch screen.</summary>
public sealed class TouchScreenTests() : WholeWayTest
{
    [Fact]
    public void Without_touch_controls_fingers_reach_a_match_with_a_pads_player()
    {
        var pad = new Gamepad { Description = new DeviceDescription { Interface = "Radio", Product = "Pad" } };
        ReachLocalPage();
        InputDevices.Plug(pad);
        Press(pad);
        Assert.Equal(1, EngineInputSystemManager.Instance.GetUserIndexWithSpecificDevice(pad));
        var players = LobbyManager.Instance!.LocalBruisers.PlayerInfo;
        // The pad's player gets ready first; the tap on Accept then does the same for the one at
        // the screen.
        for (var presses = 0; presses < 3 && players[1].CurrentState != PlayerState.Ready; presses++) Press(pad);
        Fingers.Tap(Prompt(InputMapActions.Accept));
        Seconds(0.5);
        StartMatch(("Mode", "Melee"), ("Stage", "Arena"));
        Assert.Null(MobileTouchControls.Instance);
        // The touchscreen belongs to no user, so fingers work the menus without taking a player's
        // place.
        Assert.Null(InputDevices.Touchscreen!.User);
        Assert.Contains(Actor.CachedActors, static actor => actor.playerControllerId == 1);
    }
}
