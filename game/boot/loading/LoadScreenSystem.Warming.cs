using KZ.Data.Loading;
using KZ.Game.Tool;

namespace KZ.Core.Loading;

// Behind the loading screen the camera sees nothing of the stage, so the stage's first frame would compile all its shaders.
partial class LoadScreenSystem
{
    // As soon as the stage stands: most of the work falls into the time in which the session waits anyway.
    void WarmNewScene(Scene scene, LoadMode mode)
    {
        if (!hiding) Run(WarmThen(null));
    }

    /// <summary>Draws the stage unseen, and lets that long frame pass. Where nothing is drawn or covered it goes on at once.</summary>
    IEnumerator<Wait> WarmThen(Action? then)
    {
        if (LoadScreenActive && Warming.Useful)
        {
            // What the scene's objects make when they start is there by then.
            yield return Wait.NextFrame;
            var player = Global.Instance.WireManager.Live()?.playerPrefab;
            var balloon = UI.UIDirector.Current.Live()?.TemplateOf(KZ.UI.CoinScreen.CoinScreenScorerEntry.BRUISER_BALLOON_RESOURCE_PATH);
            var templates = NetObjectRegistery.Templates.Append(player).Append(balloon).OfType<Template>();
            if (ActiveCamera != null)
            {
                Warming.DrawEverything(ActiveCamera, templates);
                WarmFaded(ActiveCamera);
            }
            yield return Wait.NextFrame;
        }
        then?.Invoke();
    }

    /// <summary>What hides a bruiser gets see-through materials.</summary>
    static void WarmFaded(Camera camera)
    {
        var fading = Find.All<KZFadeableObject>(inactive: true);
        foreach (var thing in fading) thing.Aplicar(0.5f);
        Warming.Draw(camera, [.. fading.SelectMany(static thing => thing.renderers).Where(static renderer => renderer != null)]);
        foreach (var thing in fading) thing.Restaurar();
    }
}
