using KZ.Data.Loading;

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
            if (ActiveCamera != null) Warming.DrawEverything(ActiveCamera, templates);
            yield return Wait.NextFrame;
        }
        then?.Invoke();
    }
}
