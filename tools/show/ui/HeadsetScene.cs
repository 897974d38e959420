/*
 * Shows the view of a headset in two ways. With "-stage", a match is launched and
 * StepThroughAnchors moves the view from anchor to anchor. Without it, Build sets up a floor,
 * onlookers, an anchor, a splash and a pause, and Press acts out the "-page" if one is given.
 * Splash and Pause are public and build on Panel, which makes a canvas that stands in the world.
 */
using KZ.Content;
using KZ.Core;
using KZ.Gamemodes;
using KZ.Input;
using KZ.UI;
using KZ.UI.Menu;
using KZ.Utils;
using KZ.View;
using KZ.View.Controllers;
using KZ.VRGUI;

namespace KZ.Show;

/// <summary>A headset's splash, and a pause of its own, which the game does not use; or a stage from each of its anchors.</summary>
public sealed class HeadsetScene : GameScene
{
    const float EyeHeight = 1.6f;

    public override string Name => "headset";
    public override string? Stage => Given("-stage");

    public override string Shows =>
        "the splash, and with Escape the pause, where the mouse turns the head; -page start|centre|pause|alert; -stage KEY from its anchors, one a second";

    public override EngineOptions Options(params string[] arguments) => base.Options([.. arguments, "-RunVR"]);

    /// <summary>
    /// With a stage, the level loader must exist and be clear as well; a loader that is still null
    /// counts as not ready.
    /// </summary>
    public override bool Ready => base.Ready && (Stage is null || Global.Instance.LevelLoadSystem is { IsClear: true });

    public override void Build()
    {
        if (Stage is not null)
        {
            Global.Instance.Run(StepThroughAnchors());
            return;
        }
        LightPreset.Window.Build();
        // One high and centred at -0.5, the floor has its top at 0; along z it reaches from -10 to
        // 30.
        new StuffSet().Box(Stuff.Planks, new(0, -0.5f, 10), new(60, 1, 40)).Show("Floor");
        Onlookers.Seat(Seats.Arc(radius: 17, y: 0));
        // The anchor stands at the height of the splash, which hangs 4 ahead of it, so one looks
        // straight at its middle.
        new GameObject("Anchor").Add<CameraAnchor>(static anchor => anchor.isDefaultAnchor = true).Transform.Position = new(0, EyeHeight, 0);
        Splash();
        Pause();
        if (Given("-page") is { } page) Global.Instance.Run(Press(page));
    }

    protected override void Launch(string stage)
    {
        LocalGame.EnterMany(4);
        LocalGame.Start(stage, GameModeEnum.Melee);
    }

    public static SplashscreenIntro Splash() => HeadsetSplash.Build(Panel("Splash", new(0, EyeHeight, 4)));

    /// <summary>A starry dome with a panel in it, which the system button brings and takes away.</summary>
    public static PauseController Pause()
    {
        // The game's own pause answers the same button.
        PauseManager.Instance!.Enabled = false;
        // Dome, stars and menu root are put on the same layer.
        var layer = Layers.Find(GameLayers.HeadsetPause);
        var dome = new GameObject("Sky dome") { Layer = layer };
        dome.Add<MeshRenderer>(static renderer =>
        {
            (renderer.Mesh, renderer.SharedMaterial) = (MeshKit.Sphere(30), Material.Lit(HouseStyle.Well, "Dome"));
            renderer.SharedMaterial!.SetFloat("_Cull", 1);
            renderer.CastsShadows = false;
        });
        for (var star = 0; star < 60; star++)
        {
            var glint = new GameObject("Star", dome.Transform) { Layer = layer };
            // Each star starts 28 ahead, just inside the dome of 30, and is turned about the
            // middle. The pitch stays within -50 to 19 and the yaw advances by 137.5, which
            // scatters them without chance: star 1 gets -3 and 137.5, star 2 gets -26 and 275.
            glint.Transform.LocalPosition = Vector3.Transform(new(0, 0, 28), Maths.FromEuler(star * 47 % 70 - 50, star * 137.5f, 0));
            glint.Add<MeshRenderer>(static renderer =>
            {
                // Mesh and paint are stored under a key, so the sixty stars share one of each.
                renderer.Mesh = SharedAssets.GetOrAdd("Glint", static () => MeshKit.Sphere(0.12f, 8));
                renderer.SharedMaterial = SharedAssets.GetOrAdd("Glint paint", static () => Material.Lit(HouseStyle.Selected));
                renderer.CastsShadows = false;
            });
        }

        var menu = Panel("Pause", default);
        menu.GameObject.Layer = layer;
        var panel = MenuKit.Panel(menu, "Panel", 760);
        MenuKit.Heading(panel, "PAUSE_TITLE");
        var scores = MenuKit.Row(panel, "Scores", height: 110);
        scores.GameObject.Add<TempGUIHolder>(holder =>
        {
            // The labels are handed over before the scores are set. The formula gives the four
            // players 0, 3, 1 and 4.
            holder.ScoreBlobs = [.. Enumerable.Range(0, 4).Select(_ => MenuKit.Label(scores, "", HouseStyle.TitleSize, Align.Centre))];
            for (var player = 0; player < 4; player++) holder.SetScore(player, player * 3 % 5);
        });
        return new GameObject("Pause controller").Add<PauseController>(pause => (pause.menu, pause.skydome) = (menu.GameObject, dome));
    }

    static RectArea Panel(string name, Vector3 at)
    {
        var canvas = MenuKit.Canvas(name, SortingOrders.Menus);
        canvas.Get<Canvas>()!.Mode = CanvasMode.World;
        canvas.Size = new Vector2(1920, 1080);
        // Turns the 1920 by 1080 canvas into about 3.07 by 1.73 units of the world.
        canvas.LocalScale = new Vector3(0.0016f);
        canvas.Position = at;
        return canvas;
    }

    // Shows a page without anybody at the buttons.
    static IEnumerator<Wait> Press(string page)
    {
        // Only "centre" fakes a tracker that is present; the headset below is reported for
        // "centre" and "alert".
        Find.First<PeripheralMonitoring>()!.useFakeTrackerPresent = page == "centre";
        if (page is "centre" or "alert") StandInDevice.Facts = new DeviceFacts { Headsets = [new("Headset", "Toybox", true)] };
        var keyboard = new Keyboard();
        InputDevices.Add(keyboard);
        // The keyboard goes to player 0 beside the devices already there, since clearOld is false.
        EngineInputSystemManager.Instance.AddDevice(keyboard, 0, clearOld: false);
        yield return 2.5f;
        // These two pages need no key. Of the rest, "pause" presses Escape, and "centre" or any
        // other name presses Enter.
        if (page is "start" or "alert") yield break;
        keyboard.Queue(page == "pause" ? Key.Escape : Key.Enter);
        yield return 0.2f;
        // A state without keys releases the key after 0.2 seconds, so it counts as one press.
        keyboard.Queue();
    }

    static IEnumerator<Wait> StepThroughAnchors()
    {
        yield return Wait.Until(static () => Global.Instance.LevelLoadSystem!.IsClear);
        while (true)
        {
            yield return 1;
            var anchors = ViewController.Instance!.Anchors!;
            // Follows the link from the present anchor to its next, once a second and without end.
            anchors.HardSelectAnchor(anchors.Current!.NextAnchor);
        }
    }
}
