using KZ.Input;
using KZ.Utils;
using LV.CorePlatform;

namespace KZ.Setup;

// The visible part of the start: logos and fades.
partial class GlobalSceneLoader
{
    /// <summary>The option that skips the notice and the logos.</summary>
    public const string NoIntroOption = "-nointro";

    /// <summary>The most that a frame adds to a fade. A single long frame builds the menu while a logo is shown.</summary>
    const float LongestFadeStep = 0.1f;

    /// <summary>The logos in their order. The first two are shown during loading, the others afterwards.</summary>
    public List<LogoSplash> _logos = [];

    public Image? _logoImage;

    /// <summary>Whether the start has to wait, because an alert or the platform's own interface is in front.</summary>
    public static bool IsBlocked => (PeripheralHandler.Instance != null && PeripheralHandler.Instance.AlertActive) || PlatformInFront;

    /// <summary>Whether notice and logos are shown.</summary>
    public static bool ShowsIntro => !Application.Headless && !Application.Arguments.Contains(NoIntroOption);

    /// <summary>Whether any button was pressed in this frame. Input to the platform's interface doesn't count.</summary>
    public static bool AnyButtonCheck =>
        !PlatformInFront && EngineInputSystemManager.HasInstance && EngineInputSystemManager.Instance.AnyInputDetected();

    static bool PlatformInFront => BasePlatformManager.Instance != null && BasePlatformManager.Instance.GUIActive;
    static float FadeStep => Math.Min(Clock.RealDelta, LongestFadeStep);
    static float LogoStep => IsBlocked ? 0 : FadeStep;

    /// <summary>Fades a logo in and out. A press shortens it, but not while the check returns true. A missing logo is skipped.</summary>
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
