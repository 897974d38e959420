using Audio;
using KZ.Setup;
using KZ.View.Effects;

namespace KZ.Core.Loading;

/// <summary>Puts the loading screen in front of the game and takes it away. Both happen at the opaque moment between two fades.</summary>
public sealed partial class LoadScreenSystem : Component, IAsyncResourceLoader
{
    public const string LOADING_ADDRESSABLE_LABEL = "Loading";

    /// <summary>The only layer that the camera sees while the loading screen is in place.</summary>
    public const int Layer = 23;

    /// <summary>The seconds of one show or hide; each of its two fades takes half.</summary>
    public float LoadScreenFadeTime = 0.5f;

    public Backdrop loadScreenClearFlags = Backdrop.Colour, inGameClearFlags = Backdrop.Sky;
    public Colour loadScreenBackgroundColour = Colour.Black, inGameClearColour = Colour.Black;
    public int loadScreenCullMask = 1 << Layer, inGameCullMask;

    readonly List<IEnumerator<Wait>> _showPrepPipePrimedActions = [];
    float minimumLoadScreenTime = -1, timeOnLoadScreen;
    Action? internalOnShowCompleted, internalOnHideCompleted;
    Routine? awaitingPrepPipe;

    /// <summary>Any hide is in progress, also a forced one.</summary>
    bool hiding;

    /// <summary>What follows the fade that is running; null when none is.</summary>
    Action? afterFade;

    /// <summary>A show has been accepted; its first fade is about to begin.</summary>
    public static event Action? PreLoadingScreenShown;

    /// <summary>The view is opaque, and the loading screen has just been put in place or taken away.</summary>
    public static event Action? OnLoadingScreenShown, OnLoadingScreenHidden;

    /// <summary>From the opaque moment of a show to that of a hide.</summary>
    public bool LoadScreenActive { get; private set; }

    /// <summary>A show is in progress, until its completion action has run.</summary>
    public bool ShowFadeActive { get; private set; }

    /// <summary>A hide that was not forced is in progress.</summary>
    public bool Ocultandose { get; private set; }

    /// <summary>The game is in clear view: the loading screen is neither there, nor coming, nor going.</summary>
    public bool IsClear => !LoadScreenActive && !ShowFadeActive && !hiding;

    public LoadScreenDisplayHandler? LoadingScreen => field != null ? field : field = GetInChildren<LoadScreenDisplayHandler>(inactive: true);

    static Camera? ActiveCamera => GlobalCamera.Current.Live()?.CameraRef;

    /// <summary>Shows the screen; the action runs when it has been there for the least time and the prep pipe has finished.</summary>
    /// <remarks>Refused, with its action, while the screen is in place or coming. Waits for a hide that is past its opaque moment.</remarks>
    /// <param name="fadeTimeOverride">Negative for <see cref="LoadScreenFadeTime"/>.</param>
    /// <param name="overridePrepPipe">Completes as soon as the screen is seen.</param>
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
        Guard.Raise(PreLoadingScreenShown);
        FadeThrough(fadeTimeOverride, PutInPlace, () =>
        {
            if (overridePrepPipe) CompleteShow(onCompleteResponse);
            else awaitingPrepPipe = Run(AwaitPrepPipeCompletion(onCompleteResponse));
        });
    }

    /// <summary>Hides the screen, after a show that is in progress; the action runs when the game is in clear view.</summary>
    /// <param name="forceOverride">Cancels a show in progress, whose action then never runs.</param>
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
        if (afterFade is not null) afterFade = static () => { };
        Run(WarmThen(() => FadeThrough(fadeTimeOverride, TakeAway, CompleteHide)));
        // Whoever waited for a cancelled show.
        RunAndClear(ref internalOnShowCompleted);
    }

    /// <summary>Runs something behind the loading screen, whatever state that is in: at once, or after the show that it takes.</summary>
    public void WhenCovered(Action action, float minimumDisplayTime = 0)
    {
        if (hiding) internalOnHideCompleted += () => WhenCovered(action, minimumDisplayTime);
        else if (LoadScreenActive) action();
        else if (ShowFadeActive) internalOnShowCompleted += () => WhenCovered(action);
        else ShowLoadingScreen(minimumDisplayTime, action);
    }

    /// <summary>Makes the next show wait for a routine, which is advanced once a frame whatever it yields.</summary>
    public void RegisterPrepPipeRequirement(IEnumerator<Wait> requirement)
    {
        if (LoadScreenActive) Log.Warning("Can't prepare a new requirement - loading screen is already active!");
        else _showPrepPipePrimedActions.Add(requirement);
    }

    /// <summary>Sets what the camera goes back to when the screen is taken away.</summary>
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

    void PutInPlace()
    {
        LoadingScreen.Live()?.GenerateLoadingScreen();
        LoadingScreen.Live()?.ShowImage();
        SetCamera(loadScreenClearFlags, loadScreenBackgroundColour, loadScreenCullMask);
        LoadScreenActive = true;
        Guard.Raise(OnLoadingScreenShown);
        Menu.PersistantButtonController.Current.Live()?.Cover();
        if (AudioController.HasInstance) AudioController.Instance.FadeOutAllAudio(1.25f);
    }

    void TakeAway()
    {
        LoadingScreen.Live()?.HideImage();
        SetCamera(inGameClearFlags, inGameClearColour, inGameCullMask);
        LoadScreenActive = false;
        Menu.PersistantButtonController.Current.Live()?.Uncover();
        Guard.Raise(OnLoadingScreenHidden);
        if (AudioController.HasInstance) AudioController.Instance.FadeInAllAudio(2);
    }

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
        Guard.Raise(completion);
        ShowFadeActive = false;
        RunAndClear(ref internalOnShowCompleted);
    }

    void CompleteHide()
    {
        hiding = Ocultandose = false;
        RunAndClear(ref internalOnHideCompleted);
    }

    /// <summary>Fades to opaque and back. What was still to follow from an earlier call is dropped.</summary>
    void FadeThrough(float fadeTimeOverride, Action atOpaque, Action atEnd)
    {
        var half = (fadeTimeOverride < 0 ? LoadScreenFadeTime : fadeTimeOverride) / 2;
        PlayFade(half, 0, 1, () =>
        {
            var hidingBefore = hiding;
            Guard.Run(this, atOpaque);
            // A listener may have forced a hide.
            if (hiding == hidingBefore) PlayFade(half, 1, 0, atEnd);
        });
    }

    void PlayFade(float seconds, float from, float to, Action then)
    {
        // A busy fade would call back at once and go on by itself, so the running one is awaited.
        if (afterFade is not null)
        {
            afterFade = () => PlayFade(seconds, from, to, then);
            return;
        }
        afterFade = then;
        var answered = false;
        if (EffectsRegistry.IsRegistered(EffectKeys.EFFECT_FADE)) EffectsRegistry.Play(EffectKeys.EFFECT_FADE, Ended, seconds, from, to);
        else Ended();

        // Every camera with a fade answers; the first one counts.
        void Ended()
        {
            if (answered || Application.Quitting) return;
            answered = true;
            RunAndClear(ref afterFade);
        }
    }

    static bool Advance(IEnumerator<Wait> routine)
    {
        var more = false;
        Guard.Run(null, () => more = routine.MoveNext());
        return more;
    }

    static void RunAndClear(ref Action? actions)
    {
        var taken = actions;
        actions = null;
        Guard.Raise(taken);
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
