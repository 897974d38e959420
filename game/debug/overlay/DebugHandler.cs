using KZ.DebugTools;
using Voriz;

namespace KZ.Core;

/// <summary>Shows the plain shapes of the bruisers' parts, and takes screenshots for developers.</summary>
public sealed class DebugHandler : Component
{
    public bool showDebugMenu;

    /// <summary>The real time of the last scene change; -1 before the first.</summary>
    public float cachedSceneChangeTime = -1;

    public void EnableDebugView() => Actor.CachedActors.ForEach(static actor => actor.SetDebugMode(true));
    public void DisableDebugView() => Actor.CachedActors.ForEach(static actor => actor.SetDebugMode(false));

    public void TakeDebugScreenshot()
    {
#pragma warning disable RS0030 // The file is named after the time of day.
        var path = Screenshot.Take(this, $"LogLV/Screenshots/{DateTime.Now:yyyy-MM-dd_hh-mm-ss-tt}.png");
#pragma warning restore RS0030
        LogLV.Log($"Captured screenshot. Saved to: {path}", LogLV.LogType.LogInfo);
    }

    public void OnSceneChange(Scene previous, Scene next) => cachedSceneChangeTime = (float)Clock.RealNow;

    protected override void OnCreated() => Scenes.ActiveChanged += OnSceneChange;
    protected override void OnDestroyed() => Scenes.ActiveChanged -= OnSceneChange;
}
