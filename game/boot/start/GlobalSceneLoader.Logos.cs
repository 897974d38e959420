using KZ.Input;
using KZ.Utils;
using LV.CorePlatform;

namespace KZ.Setup;

// What a spectator sees of the start.
partial class GlobalSceneLoader
{
    /// <summary>Leaves out the notice and the logos.</summary>
    public const string NoIntroOption = "-nointro";

    /// <summary>The most that one frame adds to a fade: the menu is built in one long frame while a logo shows.</summary>
    const float LongestFadeStep = 0.1f;

    /// <summary>The first two are shown while loading goes on, the others afterwards.</summary>
    public List<LogoSplash> _logos = [];

    public Image? _logoImage;

    /// <summary>An alert or the platform's own interface is in front: the start stands still.</summary>
    public static bool IsBlocked => (PeripheralHandler.Instance != null && PeripheralHandler.Instance.AlertActive) || PlatformInFront;

    /// <summary>Whatever comes before the title is shown.</summary>
    public static bool ShowsIntro => !Application.Headless && !Application.Arguments.Contains(NoIntroOption);

    /// <summary>Somebody has pressed something in this frame, and meant the game.</summary>
    public static bool AnyButtonCheck =>
        !PlatformInFront && EngineInputSystemManager.HasInstance && EngineInputSystemManager.Instance.AnyInputDetected();

    static bool PlatformInFront => BasePlatformManager.Instance != null && BasePlatformManager.Instance.GUIActive;
    static float FadeStep => Math.Min(Clock.RealDelta, LongestFadeStep);
    static float LogoStep => IsBlocked ? 0 : FadeStep;

    /// <summary>Fades one logo in and out. A press cuts it short, but not while the check holds. A missing one is skipped.</summary>
    public IEnumerator<Wait> DisplaySplashScreen(int splash, ScreenWaitingCheckDelegate waiting)
    {
        if (!ShowsIntro || _logoImage == null || splash >= _logos.Count || _logos[splash].logoImage == null) yield break;
        var logo = _logos[splash];
        _logoImage.Texture = logo.logoImage;
        for (var time = 0f; time < logo.fadeInTime; time += LogoStep)
        {
            Show(time / logo.fadeInTime);
            yield return Wait.NextFrame;
        }
        Show(1);
        for (var time = 0f; logo.showTime > 0 && (waiting() || (time < logo.showTime && !AnyButtonCheck)); time += LogoStep)
            yield return Wait.NextFrame;
        for (var time = 0f; time < logo.fadeOutTime; time += LogoStep)
        {
            Show(1 - time / logo.fadeOutTime);
            yield return Wait.NextFrame;
        }
        Show(0);

        void Show(float amount)
        {
            _logoImage.Colour = Colour.White.WithAlpha(amount);
            _logoImage.Transform.LocalScale = new Vector3(float.Lerp(logo.fadeScale, 1, amount));
        }
    }

    IEnumerator<Wait> FadeOutBootScreen()
    {
        for (var time = 0f; _loadCanvas != null && time < _loadFadeTime; time += FadeStep)
        {
            _loadCanvas.Opacity = 1 - time / _loadFadeTime;
            yield return Wait.NextFrame;
        }
        if (_loadCanvas != null) _loadCanvas.Opacity = 0;
        if (_loadingScreen != null) _loadingScreen.SetActive(false);
        yield return Wait.NextFrame;
    }
}
