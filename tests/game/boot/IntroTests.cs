/*
 * Plays through the start sequence as a spectator would: legal notice, logos, loading, title and
 * menu, with presses from different devices. Boot is off, so each test can first plug in devices,
 * register failing assets or replace the download source. PassNotice gets past the notice, Press
 * simulates a press and its release, and Prompt and Page read what is on screen. Loading runs
 * alongside the sequence, and a failure holds it until a press asks for another try.
 */
using KZ.App;
using KZ.Canal;
using KZ.Content;
using KZ.Core;
using KZ.Data.Loading;
using KZ.Setup;

namespace Tests.game.boot;

/// <summary>The start with a spectator: there is a window, though nothing is drawn.</summary>
public class IntroTests : GameTest
{
    /// <summary>
    /// Field initialisers run before the base constructor, so the pad is already plugged in when
    /// the game starts.
    /// </summary>
    readonly Gamepad pad = InputDevices.Plug(new Gamepad());

    public IntroTests() : base(GameStart.Options() with { Offscreen = true, Width = 160, Height = 90 }, boot: false) => Window.Paused = true;

    /// <summary>
    /// Null when the retry text is destroyed or hidden, so a non-null value means that the player
    /// is being asked to press.
    /// </summary>
    static string? Prompt => GlobalSceneLoader.Instance!._retryText.Live() is { GameObject.Active: true } text ? text.Get<Label>()!.Text : null;

    [Theory]
    [InlineData("key", "/space")]
    [InlineData("mouse", "/rightButton")]
    [InlineData("pad", "/buttonSouth")]
    [InlineData("touch", "/primaryTouch")]
    public void The_notice_ignores_an_early_press_and_holds_the_start_until_a_later_one(string device, string path)
    {
        // A single long frame of loading does not use up the logo's half second.
        Frames(3);
        Frames(1, seconds: 2);
        Press(device);
        Seconds(5);
        // Five seconds after the early press the notice is still up, so that press was dropped and
        // not saved for later.
        Assert.True(KZAvisoLegal.Activo && !Global.StartupSequenceComplete);
        Press(device);
        Assert.InRange(Until(static () => GameStart.Done), 3.4, 4.2);
        // A single line in the file shows that only the accepted press was recorded, with the
        // control that made it.
        Assert.Contains(path + " |", Assert.Single(File.ReadAllLines(Path.Combine(Application.UserFolder, "aviso_legal.txt"))));
    }

    /// <summary>
    /// Without a headset one press leads on at once, and no press at all still ends in the main
    /// page after 10 to 20 s. With a headset two presses have to be enough.
    /// </summary>
    [Theory]
    [InlineData(false, 1, 0, 1)]
    [InlineData(false, 0, 10, 20)]
    [InlineData(true, 2, 0, 3)]
    public void In_a_headset_the_splash_comes_before_the_title_and_holds_nobody_up(bool headset, int presses, double least, double most)
    {
        Restart("-RunVR");
        // Restart makes a new game, so the window setting and the pad have to be supplied again.
        Window.Paused = true;
        InputDevices.Plug(pad);
        if (headset) StandInDevice.Facts = new DeviceFacts { Headsets = [new("Tracker", "Maker", false), new("Headset", "Maker", true)] };
        PassNotice();
        Until(static () => GameStart.Done);
        Seconds(2.5);
        Assert.Equal("Start", Page);
        for (var press = 0; press < presses; press++)
        {
            Press("pad");
            // No wait follows the last press, so the time measured below starts right at it.
            Seconds(press < presses - 1 ? 2 : 0);
        }
        Assert.InRange(Until(static () => Page == "Main"), least, most);
        Assert.True(Find.First<KZ.VRGUI.SplashscreenIntro>() == null);
    }

    static string? Page => Find.All<KZ.UI.Menu.BaseMenuScreen>().Find(static page => page.HasFocus).Live()?.Name;

    [Fact]
    public void A_press_cuts_each_logo_short()
    {
        // The disk works in real time, and the first logo stays until it is done.
        Until(static () => Global.HasInstance && !GlobalSceneLoader.Instance!.IsWaitingOnAsyncResourceLoading);
        PassNotice();
        // Measured in real time, because the engine's clock runs ahead of the disk in a test.
        var began = Clock.RealNow;
        while (!Global.StartupSequenceComplete) Press("pad");
        Until(static () => GameStart.Done);
        Assert.InRange(Clock.RealNow - began, 2, 3);
    }

    [Fact]
    public void A_start_without_logos_reaches_the_menu()
    {
        Until(static () => GlobalSceneLoader.Instance != null);
        // The list must be emptied before the notice is passed, while the logos have not begun.
        GlobalSceneLoader.Instance!._logos.Clear();
        PassNotice();
        Until(static () => GameStart.Done);
    }

    [Theory]
    [InlineData(GlobalObject.Shared)]
    [InlineData(BootScene.Early)]
    [InlineData(Costumes.CostumePool.TablesKey)]
    public void A_failed_asset_is_named_and_a_press_tries_it_again_with_exactly_one_global_object(string label)
    {
        Expect("The disk hiccups.");
        var failures = 2;
        // The count drops on each try: the first two throw and the third succeeds, which takes
        // exactly the two presses made below.
        Assets.Register("Shaky", () => failures-- > 0 ? throw new IOException("The disk hiccups.") : new TextAsset(""), label);
        // A component that starts to load only after the global object has been made.
        if (label == Costumes.CostumePool.TablesKey) GlobalObject.AddChild("Picky", static node => node.Add<Picky>());
        PassNotice();
        for (var attempt = 0; attempt < 2; attempt++)
        {
            Until(static () => Prompt is not null);
            Seconds(1);
            Assert.Contains("Shaky", Prompt);
            Press(attempt == 0 ? "pad" : "touch");
        }
        Until(static () => GameStart.Done);
        // Inactive objects are searched too, so a second global object made by a retry cannot hide
        // by being switched off.
        Assert.Single(Find.All<Global>(inactive: true));
    }

    [Fact]
    public void A_failed_download_waits_for_a_press_and_is_requested_again()
    {
        List<(IReadOnlyList<string> Keys, DownloadRequest Request)> asked = [];
        GlobalSceneLoader.LocalAssets = false;
        Downloads.Source = keys =>
        {
            // The count is read before the request is added, so only the first request stays open
            // for the test to steer. Later ones succeed at once.
            asked.Add((keys, new DownloadRequest { Status = asked.Count == 0 ? AssetStatus.None : AssetStatus.Succeeded }));
            return asked[^1].Request;
        };
        PassNotice();
        asked[0].Request.Fraction = 0.6f;
        Frames(2);
        // A download at 0.6 shows as 0.1 on the bar: it counts for half of one third of the whole.
        Assert.Equal(0.3f / 3, GlobalSceneLoader.Instance!._loadBar!._imageFiller!.Amount, 3);
        asked[0].Request.Status = AssetStatus.Failed;
        Seconds(2);
        Assert.NotNull(Prompt);
        // Two seconds after the failure there is still one request, so nothing is retried without
        // a press.
        Assert.Single(asked);

        Press("pad");
        Until(static () => GameStart.Done);
        Assert.Equal(asked[0].Keys, asked[1].Keys);
        // The stage's data is requested before the stage itself, as the last two downloads.
        Assert.Contains("Arena-Data", asked[^2].Keys);
        Assert.Contains("Arena", asked[^1].Keys);
    }

    void PassNotice()
    {
        // The notice ignores presses that come too early, so a second has to pass first.
        Seconds(1);
        Press("pad");
    }

    void Press(string device)
    {
        // Devices are added only where they are missing, which also covers an engine that has been
        // restarted.
        if (InputDevices.Keyboard is null) InputDevices.Add(new Keyboard());
        if (InputDevices.Mouse is null) InputDevices.Add(new Mouse());
        if (InputDevices.Touchscreen is null) InputDevices.Add(new Touchscreen());
        // The release belongs to the press: without it the control would stay down and the next
        // call would not count as a new press. The two steps after each state let the engine read
        // it.
        foreach (var down in new[] { true, false })
        {
            if (device == "key") InputDevices.Keyboard!.Queue(down ? [Key.Space] : []);
            if (device == "mouse") InputDevices.Mouse!.Queue(default, down ? MouseButtons.Right : MouseButtons.None);
            if (device == "touch") InputDevices.Touchscreen!.Queue(down ? [new Finger(1, default)] : []);
            if (device == "pad") pad.Queue(down ? new GamepadState().With(GamepadButton.South) : new GamepadState());
            Steps(2);
        }
    }

    /// <summary>
    /// A loader whose cache fails along with the shaky asset. It registers itself when it is
    /// created, so the scene loader has to wait for it and retry it although it joined late.
    /// </summary>
    sealed class Picky : Component, IAsyncResourceLoader
    {
        readonly ResourceCache cache = new(Costumes.CostumePool.TablesKey);

        public void BeginAsyncLoading() => cache.LoadData();
        public List<object>? GetAssetKeys() => null;
        public bool HasFinishedAsyncLoading() => cache.IsDone;
        public bool HasErrors() => cache.FailedKey is not null;

        protected override void OnCreated() => GlobalSceneLoader.RegisterAsyncResourceLoader(this);
    }
}
