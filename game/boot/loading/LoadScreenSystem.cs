using Audio;
using KZ.Setup;

namespace KZ.Core.Loading;

/// <summary>
/// Shows and hides the loading screen. Either way the view fades to opaque, the camera switches between game and loading screen, and the
/// view fades back. A show can also wait for a minimum time and for preparation routines, the "prep pipe", before it is complete.
/// </summary>
public sealed partial class LoadScreenSystem : Component, IAsyncResourceLoader
{
    public const string LOADING_ADDRESSABLE_LABEL = "Loading";

    /// <summary>The only layer that the camera draws while the loading screen is up.</summary>
    public const int Layer = 23;

    /// <summary>Seconds that a show or a hide takes; each of its two fades has half of them.</summary>
    public float LoadScreenFadeTime = 0.5f;

    public Backdrop loadScreenClearFlags = Backdrop.Colour, inGameClearFlags = Backdrop.Sky;
    public Colour loadScreenBackgroundColour = Colour.Black, inGameClearColour = Colour.Black;
    public int loadScreenCullMask = 1 << Layer, inGameCullMask;

    /// <summary>The prep pipe: routines that must finish before the next show is complete.</summary>
    readonly List<IEnumerator<Wait>> _showPrepPipePrimedActions = [];
    float minimumLoadScreenTime = -1, timeOnLoadScreen;
    Action? internalOnShowCompleted, internalOnHideCompleted;
    Routine? awaitingPrepPipe;

    /// <summary>Whether a hide is in progress, forced or not.</summary>
    bool hiding;

    /// <summary>Raised when a show has been accepted, before its first fade.</summary>
    public static event Action? PreLoadingScreenShown;

    /// <summary>Raised while the view is opaque, right after the camera has switched to the loading screen or back to the game.</summary>
    public static event Action? OnLoadingScreenShown, OnLoadingScreenHidden;

    /// <summary>Whether the camera draws the loading screen and not the game.</summary>
    public bool LoadScreenActive { get; private set; }

    /// <summary>Whether a show is in progress, until its completion action has run.</summary>
    public bool ShowFadeActive { get; private set; }

    /// <summary>Whether a hide that was not forced is in progress.</summary>
    public bool Ocultandose { get; private set; }

    /// <summary>Whether the game is fully visible, with no loading screen, and no show or hide in progress.</summary>
    public bool IsClear => !LoadScreenActive && !ShowFadeActive && !hiding;

    public LoadScreenDisplayHandler? LoadingScreen => field != null ? field : field = GetInChildren<LoadScreenDisplayHandler>(inactive: true);

    static Camera? ActiveCamera => GlobalCamera.Current.Live()?.CameraRef;

    /// <summary>Shows the loading screen, and runs an action when the minimum time is over and the prep pipe has finished.</summary>
    /// <remarks>
    /// The call is ignored, with its action, while the screen is up or another show is in progress. A hide that has already switched to the
    /// game is awaited.
    /// </remarks>
    /// <param name="fadeTimeOverride">Negative for <see cref="LoadScreenFadeTime"/>.</param>
    /// <param name="overridePrepPipe">Completes right after the fades, without the minimum time and the prep pipe.</param>
    public void ShowLoadingScreen(
        float minimumDisplayTime = 0, Action? onCompleteResponse = null, float fadeTimeOverride = -1, bool overridePrepPipe = false)
    {
        if (LoadScreenActive)
        {
            Log.Warning("Can't show loading screen - loading screen already showing!");
            return;
        }
        if (hiding)
        {
            Log.Warning("A 'show' fade was requested, but a 'hide' fade is currently processing. Queueing the 'show' call...");
            internalOnHideCompleted += () => ShowLoadingScreen(minimumDisplayTime, onCompleteResponse, fadeTimeOverride);
            return;
        }
        if (ShowFadeActive) return;

        ShowFadeActive = true;
        (minimumLoadScreenTime, timeOnLoadScreen) = (minimumDisplayTime, 0);
        SafeCall.Raise(PreLoadingScreenShown);
        FadeThrough(fadeTimeOverride, SwitchToLoadingScreen, () =>
        {
            if (overridePrepPipe) CompleteShow(onCompleteResponse);
            else awaitingPrepPipe = Run(AwaitPrepPipeCompletion(onCompleteResponse));
        });
    }

    void SwitchToLoadingScreen()
    {
        LoadingScreen.Live()?.GenerateLoadingScreen();
        LoadingScreen.Live()?.ShowImage();
        SetCamera(loadScreenClearFlags, loadScreenBackgroundColour, loadScreenCullMask);
        LoadScreenActive = true;
        SafeCall.Raise(OnLoadingScreenShown);
        Menu.PersistantButtonController.Current.Live()?.Cover();
        if (AudioController.HasInstance) AudioController.Instance.FadeOutAllAudio(1.25f);
    }

    /// <summary>Advances the prep pipe once a frame until all of it has finished, and then waits for the rest of the minimum time.</summary>
    IEnumerator<Wait> AwaitPrepPipeCompletion(Action? completion)
    {
        do
        {
            _showPrepPipePrimedActions.RemoveAll(static routine => !Advance(routine));
            yield return Wait.NextFrame;
        }
        while (_showPrepPipePrimedActions.Count > 0);
        while (timeOnLoadScreen < minimumLoadScreenTime) yield return Wait.NextFrame;
        awaitingPrepPipe = null;
        CompleteShow(completion);
    }

    void CompleteShow(Action? completion)
    {
        SafeCall.Raise(completion);
        ShowFadeActive = false;
        RunAndClear(ref internalOnShowCompleted);
    }

    /// <summary>Takes a routine one step further; false when it has ended or thrown.</summary>
    static bool Advance(IEnumerator<Wait> routine)
    {
        var more = false;
        SafeCall.Run(null, () => more = routine.MoveNext());
        return more;
    }

    /// <summary>Hides the loading screen, and runs an action when the game is fully visible. The call is queued behind a show in progress.</summary>
    /// <param name="forceOverride">Cancels a show in progress instead; the action of that show never runs.</param>
    public void HideLoadingScreen(Action? onCompleteResponse = null, float fadeTimeOverride = -1, bool forceOverride = false)
    {
        if (ShowFadeActive && !forceOverride)
        {
            Log.Warning("A 'hide' fade was requested, but a 'show' fade is currently processing. Queueing the 'hide' call...");
            internalOnShowCompleted += () => HideLoadingScreen(onCompleteResponse, fadeTimeOverride);
            return;
        }
        internalOnHideCompleted += onCompleteResponse;
        if (hiding) return;

        hiding = true;
        Ocultandose = !forceOverride;
        ShowFadeActive = false;
        Stop(awaitingPrepPipe);
        ForgetAfterFade();
        Run(WarmThen(() => FadeThrough(fadeTimeOverride, SwitchToGame, CompleteHide)));
        // Calls that were queued behind the cancelled show.
        RunAndClear(ref internalOnShowCompleted);
    }

    void SwitchToGame()
    {
        LoadingScreen.Live()?.HideImage();
        SetCamera(inGameClearFlags, inGameClearColour, inGameCullMask);
        LoadScreenActive = false;
        Menu.PersistantButtonController.Current.Live()?.Uncover();
        SafeCall.Raise(OnLoadingScreenHidden);
        if (AudioController.HasInstance) AudioController.Instance.FadeInAllAudio(2);
    }

    void CompleteHide()
    {
        hiding = Ocultandose = false;
        RunAndClear(ref internalOnHideCompleted);
    }

    /// <summary>Runs an action behind the loading screen: at once if that is up, otherwise after a show, which this begins if needed.</summary>
    public void WhenCovered(Action action, float minimumDisplayTime = 0)
    {
        if (hiding) internalOnHideCompleted += () => WhenCovered(action, minimumDisplayTime);
        else if (LoadScreenActive) action();
        else if (ShowFadeActive) internalOnShowCompleted += () => WhenCovered(action);
        else ShowLoadingScreen(minimumDisplayTime, action);
    }

    /// <summary>Adds a routine to the prep pipe of the next show. It is advanced once a frame, whatever it yields.</summary>
    public void RegisterPrepPipeRequirement(IEnumerator<Wait> requirement)
    {
        if (LoadScreenActive) Log.Warning("Can't prepare a new requirement - loading screen is already active!");
        else _showPrepPipePrimedActions.Add(requirement);
    }

    /// <summary>Sets what the camera draws once the loading screen is hidden.</summary>
    public void OverrideStoredCameraDetails(int cullMask, Backdrop clearFlags) => (inGameCullMask, inGameClearFlags) = (cullMask, clearFlags);

    public void RepositionImage() => LoadingScreen.Live()?.RepositionImage();

    public void BeginAsyncLoading() => LoadingScreen.Live()?.LoadConfig();
    public List<object> GetAssetKeys() => [LOADING_ADDRESSABLE_LABEL];
    public bool HasFinishedAsyncLoading() => LoadingScreen == null || !LoadingScreen.IsLoading;
    public bool HasErrors() => HasFinishedAsyncLoading() && (LoadingScreen == null || !LoadingScreen.HasLoadedConfig);

    protected override void OnFrame()
    {
        if (LoadScreenActive && timeOnLoadScreen < minimumLoadScreenTime) timeOnLoadScreen += Clock.RealDelta;
    }

    static void SetCamera(Backdrop backdrop, Colour background, int mask)
    {
        var camera = ActiveCamera;
        if (camera != null)
        {
            camera.Backdrop = backdrop;
            camera.Background = background;
            camera.Mask = mask;
        }
    }

    internal static void ResetStatics() => PreLoadingScreenShown = OnLoadingScreenShown = OnLoadingScreenHidden = null;
}
