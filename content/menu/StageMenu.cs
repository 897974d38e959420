/*
 * Builds a menu page with a button for each stage, and starts a local melee on the stage that is
 * pressed. Build leaves the page locked; when the startup loader raises PassedEvent, Open unlocks
 * it and selects a button. A press goes to Play, which locks the page again and enters the game
 * from the loading screen's callback. The lock is the page's ControlGroup, so it must be added
 * before Open or Play can run.
 */
using KZ.Config;
using KZ.Core;
using KZ.UI;

namespace KZ.Content;

/// <summary>A plain menu: the game's name, and a button for each stage.</summary>
sealed class StageMenu : Component
{
    const float LeastLoadingTime = 3;

    RectArea page = null!;

    public static void Build()
    {
        if (!Application.Headless) PaintedSky.Build();
        var canvas = MenuKit.Canvas("Menu", SortingOrders.Menus);
        var menu = canvas.GameObject.Add<StageMenu>();
        menu.page = MenuKit.Panel(canvas, "Page", 1000, 30);
        MenuKit.Title(menu.page, "Kerfuffle Zoo", 120);
        foreach (var stage in Stages.All)
        {
            var button = MenuKit.Button(menu.page, stage.Key, HouseStyle.BigButtonSize, () => menu.Play(stage.Key));
            // The key becomes part of a text key: a stage "Pier" would need the text "STAGE_PIER".
            // The invariant form keeps this the same under each system language.
            button.GetInChildren<Label>(inactive: true)!.Bind("STAGE_" + stage.Key.ToUpperInvariant());
        }
        MenuKit.Label(menu.page, "", HouseStyle.SmallestText, Align.Centre, HouseStyle.Text.WithAlpha(0.6f)).GameObject.Add<KZConfigShower>();
        menu.page.GameObject.Add<ControlGroup>().Interactive = false;

        var startup = new GameObject("Startup").Add<StartupLoader>();
        (startup._loadType, startup._runOnLobbySetup) = (StartupLoader.LoadType.Load, true);
        startup.PassedEvent.Add(() => startup.Enabled = false);
        startup.PassedEvent.Add(menu.Open);
    }

    // On the camera, so that the fade and the loading screen cover it.
    protected override void OnCreated()
    {
        var canvas = Get<Canvas>()!;
        (canvas.Mode, canvas.Camera) = (CanvasMode.Camera, Global.Instance.GlobalCam!.CameraRef);
    }

    void Open()
    {
        page.GameObject.Get<ControlGroup>()!.Interactive = true;
        page.GameObject.GetInChildren<Button>()!.Select();
    }

    void Play(string stage)
    {
        var loading = Global.Instance.LevelLoadSystem!;
        // A press while the loading screen is up is dropped, or else it would start a second load.
        if (loading.LoadScreenActive) return;
        page.GameObject.Get<ControlGroup>()!.Interactive = false;
        loading.LoadingScreen!.SetTitle("melee");
        loading.LoadingScreen.SetSubTitle(stage);
        loading.LoadingScreen.SetSceneLoading(stage);
        loading.ShowLoadingScreen(LeastLoadingTime, () =>
        {
            // With no users, one player still enters; with eleven, eight do.
            LocalGame.EnterMany(Math.Clamp(Input.EngineInputSystemManager.Instance.GetNumUsers(), 1, 8));
            LocalGame.Start(stage, Gamemodes.GameModeEnum.Melee);
        });
    }
}
