using KZ.Core;
using KZ.UI;
using KZ.UI.Menu;

namespace KZ.Content;

/// <summary>A button for each stage: everybody who has a device plays melee there.</summary>
static class LocalPage
{
    const float LeastLoadingTime = 3;

    public static BaseMenuScreen Build(RectArea canvas, MenuController main, IReadOnlyList<Transform> reels)
    {
        var page = MenuKit.Page(main, "Local", canvas);
        var panel = MenuKit.Panel(page.Transform, "Panel", 620);
        panel.AnchoredPosition = new Vector2(-480, 0);
        foreach (var stage in Stages.All) MenuKit.Button(panel, "STAGE_" + stage.Key.ToUpperInvariant(), () => Play(stage.Key));
        return page;
    }

    static void Play(string stage)
    {
        var loading = Global.Instance.LevelLoadSystem!;
        if (loading.LoadScreenActive) return;
        loading.LoadingScreen!.SetTitle("melee");
        loading.LoadingScreen.SetSubTitle(stage);
        loading.LoadingScreen.SetSceneLoading(stage);
        loading.ShowLoadingScreen(LeastLoadingTime, () =>
        {
            LocalGame.EnterMany(Math.Clamp(Input.EngineInputSystemManager.Instance.GetNumUsers(), 1, 8));
            LocalGame.Start(stage, Gamemodes.GameModeEnum.Melee);
        });
    }
}
