using KZ.Data.Loading;
using KZ.Game.Tool;

namespace KZ.Core.Loading;

// Shader warm-up: the stage is drawn once behind the loading screen, so that its first visible frame doesn't have to compile the shaders.
partial class LoadScreenSystem
{
    // Runs as soon as the stage has loaded: the session is still waiting for other players then.
    void WarmNewScene(Scene scene, LoadMode mode)
    {
        if (!hiding) Run(WarmThen(null));
    }

    /// <summary>
    /// Draws the stage unseen and waits for that long frame to end. If the stage is visible or nothing is drawn at all, it goes on at once.
    /// </summary>
    IEnumerator<Wait> WarmThen(Action? then)
    {
        if (LoadScreenActive && ShaderWarmup.Useful)
        {
            // By the next frame the stage's objects have created what they create when they start.
            yield return Wait.NextFrame;
            var player = Global.Instance.WireManager.Live()?.playerPrefab;
            var balloon = UI.UIDirector.Current.Live()?.TemplateOf(KZ.UI.CoinScreen.CoinScreenScorerEntry.BRUISER_BALLOON_RESOURCE_PATH);
            var templates = NetObjectRegistery.Templates.Append(player).Append(balloon).OfType<Template>();
            if (ActiveCamera != null)
            {
                ShaderWarmup.DrawEverything(ActiveCamera, templates);
                WarmFaded(ActiveCamera);
            }
            yield return Wait.NextFrame;
        }
        then?.Invoke();
    }

    /// <summary>Warms up the transparent materials of objects that fade when they hide a bruiser.</summary>
    static void WarmFaded(Camera camera)
    {
        var fading = Find.All<KZFadeableObject>(inactive: true);
        foreach (var thing in fading) thing.Aplicar(0.5f);
        ShaderWarmup.Draw(camera, [.. fading.SelectMany(static thing => thing.renderers).Where(static renderer => renderer != null)]);
        foreach (var thing in fading) thing.Restaurar();
    }
}
