/*
 * Runs the start of the program without a window and checks its order, its end at the menu and the
 * ways it can stop early. The program is not booted by the base class, so each test can first add
 * components, set flags or register assets, and then lets frames pass until a condition holds.
 * Slow stands in for a component that takes part in the three turns of the start and writes down
 * when they begin and end.
 */
using KZ.App;
using KZ.Content;
using KZ.Core;
using KZ.Menu;
using KZ.Platform.Lobby;
using KZ.Setup;
using LV.CorePlatform;

namespace Tests.game.boot;

/// <summary>The start without a window.</summary>
public class StartTests() : GameTest(GameStart.Options("-headless"), boot: false)
{
    [Fact]
    public void The_start_waits_for_activators_then_loaders_then_late_activators_and_reaches_the_menu_without_input()
    {
        List<string> diary = [];
        GlobalObject.AddChild("Slow", node => node.Add<Slow>().Diary = diary);
        Scenes.Loaded += (scene, _) => diary.Add(scene.Name);
        Until(static () => GameStart.Done && BasePlatformManager.GameSetup);
        // A "done" always comes before the next turn begins, and the menu's scene loads after the
        // last one.
        Assert.Equal(["_bootScene", "deferred", "deferred done", "load", "load done", "post", "post done", "Menu"], diary);
        Assert.Equal(LobbyState.Game.Menu, LobbyManager.Instance!.LobbyStates.SelfState);
        Assert.Empty(Complaints);

        // A component that is added later starts at once.
        diary.Clear();
        // The diary is handed over inside Add, before the component registers itself, because the
        // turns begin during registration. Only the beginnings are listed, as the ends come later.
        new GameObject("Late").Add<Slow>(slow => slow.Diary = diary);
        Assert.Equal(["deferred", "load", "post"], diary);
    }

    /// <summary>
    /// The first check runs with no input at all, so the keyboard is the default; plugging in a pad
    /// changes the prompts without a press.
    /// </summary>
    [Fact]
    public void Before_the_first_press_the_prompts_show_the_keyboards_buttons_unless_a_pad_is_plugged_in()
    {
        Until(static () => GameStart.Done);
        Assert.Equal(ControllerType.KBM, PersistantButtonController.Current!.ShownController);
        InputDevices.Plug(new Gamepad());
        Frames(2);
        Assert.Equal(ControllerType.Xbox, PersistantButtonController.Current.ShownController);
    }

    [Fact]
    public void Stopping_before_the_menu_tells_once_and_opens_the_fade()
    {
        var told = 0;
        GlobalSceneLoader.StopBeforeMenu = true;
        GlobalSceneLoader.OnStoppedBeforeMenu += () => told++;
        Until(static () => Global.StartupSequenceComplete);
        // Two more seconds would reveal a second call or a menu that loads after all.
        Seconds(2);
        Assert.Equal((1, "_bootScene"), (told, Scenes.Active.Name));
        Assert.Equal(0, Global.Instance.GlobalCam!.Get<KZ.View.Effects.Fade>()!.Amount);
    }

    [Fact]
    public void A_failed_boot_asset_ends_a_start_without_a_window_with_its_name_and_exit_code_2()
    {
        // The asset throws when it is built. The start must then name it in the last complaint and
        // ask to quit, and Close hands out the code 2.
        Assets.Register<TextAsset>("Rotten", static () => throw new IOException(), GlobalObject.Shared);
        Until(static () => Application.Quitting);
        Assert.Contains("\"Rotten\" could not be loaded", Complaints[^1]);
        Assert.Equal(2, Engine.Close());
    }

    [Fact]
    public void Loading_the_boot_scene_again_keeps_the_one_global_object_and_ends_at_the_menu()
    {
        Until(static () => GameStart.Done);
        var global = Global.Instance;
        Scenes.Load(0);
        // Done may still be true from the first start, so the test waits for the boot scene before
        // it waits for the end of the second start.
        Until(static () => Scenes.Active.Name == "_bootScene");
        Until(static () => GameStart.Done);
        Assert.Equal([global], Find.All<Global>());
        Assert.Equal("Menu", Scenes.Active.Name);
    }

    /// <summary>
    /// The frames fall at different points of the start. Close must give 0 at each of them, unlike
    /// the 2 of a failed start.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(6)]
    [InlineData(9)]
    [InlineData(55)]
    public void Quitting_in_the_middle_of_the_start_writes_no_error(int frames)
    {
        Until(() => Clock.Frame == frames);
        Assert.Equal(0, Engine.Close());
    }

    /// <summary>Takes ten frames for each of its three turns.</summary>
    sealed class Slow : Component, IDeferredActivator, IAsyncResourceLoader, IPostAsyncLoadingActivator
    {
        public List<string> Diary = [];

        public void BeginDeferredActivation() => Begin("deferred");
        public void BeginAsyncLoading() => Begin("load");
        public void BeginPostAsyncLoadingActivation() => Begin("post");
        /// <summary>
        /// The diary itself is the state: a turn counts as finished once its "done" line is there,
        /// so clearing the list also resets the answers.
        /// </summary>
        public bool HasFinishedDeferredActivation() => Diary.Contains("deferred done");
        public bool HasFinishedAsyncLoading() => Diary.Contains("load done");
        public bool HasFinishedPostAsyncLoadingActivation() => Diary.Contains("post done");
        public List<object>? GetAssetKeys() => null;
        public bool HasErrors() => false;

        /// <summary>
        /// Registers for the three turns at creation, which is early enough for the start to wait
        /// for them.
        /// </summary>
        protected override void OnCreated()
        {
            GlobalSceneLoader.RegisterDeferredActivator(this);
            GlobalSceneLoader.RegisterAsyncResourceLoader(this);
            GlobalSceneLoader.RegisterPostAsyncLoadingActivator(this);
        }

        /// <summary>
        /// Writes the beginning at once and leaves the end to Later, so the start has something to
        /// wait for.
        /// </summary>
        void Begin(string turn)
        {
            Diary.Add(turn);
            Later(() => Diary.Add(turn + " done"), 1);
        }
    }
}
