using Audio;
using KZ.Core;
using KZ.Core.Loading;
using KZ.Core.UI;
using KZ.Data;
using KZ.Game;
using KZ.Input;
using KZ.Menu;
using KZ.Networking.Utils;
using KZ.View;
using KZ.View.Controllers;
using Skein.Messaging;
using Skein.Messaging.Messages;
using static KZ.Networking.Messaging.MessageCodes;

namespace KZ.UI.Menu;

/// <summary>The pause: its flag and its pages. Any player can start a pause; only its pages or a blocker end it.</summary>
public sealed partial class PauseManager : MenuController
{
    public const float DEFAULT_PAUSE_BLUR_TIME = 0.5f;

    /// <summary>The canvas of the pages.</summary>
    public GameObject? pauseGO;

    /// <summary>The button that restarts the round, in games on a single machine.</summary>
    public GameObject? restartButton;

    /// <summary>The page and text for <see cref="ShowMessage"/>.</summary>
    public BaseMenuScreen? SysMessageScreen;
    public Label? SysMessageText;

    public float timescaleChangeTime = 1;

    /// <summary>Real seconds after each change in which the pause buttons are ignored.</summary>
    public float togglePauseTimeout = 0.75f;

    public string uiCameraResource = "UICamera";

    /// <summary>Metres between a headset's viewpoint and the pages.</summary>
    public float _uiVRForwardMultiplier = 1;

    /// <summary>Whether the platform shows a dialog, behind which the game stays paused.</summary>
    public bool isShowingSystemMessage;

    /// <summary>
    /// Real seconds in which only the player who has paused steers the pages, and for which the others must then have touched nothing.
    /// They are still fighting, and would leave the match.
    /// </summary>
    const double HandsOff = 1, Rest = 0.5;

    readonly NetBoolMessage NetPauseState = new();
    readonly AnimFloat timescaleAnim = new(1);
    GameObject? uiCamera;
    float toggleTimer;

    /// <summary>When each player is heard, if not at the end of <see cref="HandsOff"/>.</summary>
    readonly Dictionary<int, double> heardFrom = [];

    /// <summary>When each player who has pressed Start is heard at the latest, since a worn stick never rests.</summary>
    readonly Dictionary<int, double> heardAtLatest = [];

    double pausedAt;

    /// <summary>Raised first when a pause begins or ends.</summary>
    public static event Action? OnPauseToggled;

    public static PauseManager? Instance { get; private set; }
    public static bool IsPaused { get; private set; }

    public bool PauseAllowed => LoadScreen.Live() is { LoadScreenActive: false } && !disablePause && !blockPause;

    /// <summary>The time scale that the pause requests from the <see cref="TimeManager"/>.</summary>
    public float timescale => timescaleAnim.Value;

    static LoadScreenSystem? LoadScreen => Global.HasInstance ? Global.Instance.LevelLoadSystem : null;
    static GameManagerNew? gameManager => GameManagerNew.Instance.Live();
    static bool IsDialogOpen => UIDirector.Current.Live() is { ShowingModal: true };
    static float NormalTimeScale => GlobalManager.HasInstance ? GlobalManager.I!.targetTimeScale : 1;

    /// <summary>Whether a player's presses count in menus and dialogs.</summary>
    public static bool Heeds(int player) =>
        !IsPaused || Instance.Live() is not { } pause
        || Clock.RealNow > pause.heardFrom.GetValueOrDefault(player, pause.pausedAt + HandsOff)
        || Clock.RealNow > pause.heardAtLatest.GetValueOrDefault(player, double.PositiveInfinity);

    /// <summary>Starts a pause if that is allowed, or ends it.</summary>
    public void SetPaused(bool active)
    {
        if (!active || PauseAllowed) InternalSetPause(active);
    }

    /// <summary>Ends the pause at once, without raising events or sending messages.</summary>
    public void ResetPause()
    {
        SetTimeScale(NormalTimeScale);
        IsPaused = isShowingSystemMessage = false;
        pauseGO.Live()?.SetActive(false);
        ClearScreens();
        uiCamera.Live()?.SetActive(false);
        GlobalCamera.Current.Live()?.SetBlur(0, 0);
        CameraAnchors.OnAnchorChanged -= MatchAnchorLocation;
    }

    /// <summary>Pauses in any case, and shows the text of a key.</summary>
    public void ShowMessage(string key)
    {
        InternalSetPause(true);
        ChangeActiveScreen(SysMessageScreen);
        if (SysMessageText != null) SysMessageText.Text = StringLoader.LoadString(key) ?? key;
    }

    public void OnReturnToMenu()
    {
        SetPaused(false);
        SetTimeScale(1);
        if (disablePause || LoadScreen.Live() is not { } screen) return;
        disablePause = true;
        screen.LoadingScreen.Live()?.SetupForMenu();
        screen.ShowLoadingScreen(LoadingTimes.Leaving, CompleteQuitGame);
    }

    public void OnRestartRound() => LoadScreen.Live()?.ShowLoadingScreen(0, Restart);

    protected override void OnCreated()
    {
        if (Instance != null) LogLV.LogFormatE("Error: More than one pause manager");
        else Instance = this;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        CheckScene();
        Scenes.Loaded += OnSceneLoaded;
    }

    protected override void OnStarted()
    {
        CheckScene();
        WatchBlockers();
        WatchPads();
    }

    protected override void OnFrame()
    {
        if (!IsPaused && currentScreen != null) ClearScreens();
        restartButton.Live()?.SetActive(gameManager.Live() is { CurrentGameType: GameManagerNew.GameType.Local });
        timescaleAnim.Update();
        if (IsPaused) WatchHands();
        if (LoadScreen == null) return;

        if (!IsDialogOpen && PauseAllowed) ReadPauseButtons();
        else if (!isShowingSystemMessage) SetPaused(false);
        if (IsPaused && !VRUtils.IsVR && ViewController.Instance.Live() is { } view)
            Transform.SetPose(view.GetUIPosition(1.2f), view.GetUIRotation());
    }

    protected override void OnDisabled() => Scenes.Loaded -= OnSceneLoaded;

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(Instance, this)) Instance = null;
        CameraAnchors.OnAnchorChanged -= MatchAnchorLocation;
        UnwatchBlockers();
        UnwatchPads();
    }

    void ReadPauseButtons()
    {
        if (toggleTimer >= 0)
        {
            toggleTimer -= Clock.RealDelta;
        }
        else if (PlayerAtPauseButton() is >= 0 and var player)
        {
            // Whoever presses it in another's pause may still be walking, and gets time to let go.
            var latest = Clock.RealNow + (IsPaused ? Rest : 0);
            InternalSetPause(true);
            heardAtLatest.TryAdd(player, latest);
        }
    }

    // Once heard, a player stays so until the pause ends.
    void WatchHands()
    {
        for (var player = 0; Players.TryGetUser(player, out var user); player++)
        {
            if (Heeds(player)) continue;
            var busy = Players.AnyInputDetectedFromUser(user) || KZUIInputHandler.ActionsOf(player) is { Navigate.Held: true };
            if (busy) heardFrom[player] = Math.Max(Clock.RealNow + Rest, pausedAt + HandsOff);
        }
    }

    static int PlayerAtPauseButton()
    {
        if (!EngineInputSystemManager.HasInstance) return -1;
        for (var player = 0; EngineInputSystemManager.Instance.TryGetUser(player, out var user); player++)
            if (user.Valid && user.Actions is KerfuffleZooInputControls controls
                && (controls.UI.SystemButton.PerformedNow || controls.Player.Pause.PerformedNow)) return player;
        return -1;
    }

    void InternalSetPause(bool pause)
    {
        if (IsPaused == pause) return;
        IsPaused = pause;
        pausedAt = Clock.RealNow;
        heardFrom.Clear();
        heardAtLatest.Clear();
        if (pause)
        {
            FetchCamera();
            pauseGO.Live()?.SetActive(true);
        }
        PauseWasToggled();
    }

    void PauseWasToggled()
    {
        SafeCall.Raise(OnPauseToggled);
        toggleTimer = togglePauseTimeout;
        uiCamera.Live()?.SetActive(IsPaused);
        if (IsPaused) Open();
        else Close();
        NetPauseState.Value = IsPaused;
        NetMessenger.SendAsClient(NET_CLIENT_PAUSE_STATE_CHANGED, NetPauseState);
        if (GlobalManager.HasInstance) GlobalManager.I!.cursorManager.Live()?.SetLocked(!IsPaused);
    }

    void Open()
    {
        ChangeActiveScreen(defaultScreen);
        InterfaceSounds.Play(InterfaceSound.Pause);
        timescaleAnim.AnimateTo(0, timescaleChangeTime);
        GlobalCamera.Current.Live()?.SetBlur(1, DEFAULT_PAUSE_BLUR_TIME);
        if (!VRUtils.IsVR) return;
        CameraAnchors.OnAnchorChanged += MatchAnchorLocation;
        MatchAnchorLocation();
    }

    void Close()
    {
        ClearScreens();
        InterfaceSounds.Play(InterfaceSound.Resume);
        timescaleAnim.AnimateTo(NormalTimeScale, timescaleChangeTime);
        if (!IsDialogOpen) GlobalCamera.Current.Live()?.SetBlur(0, DEFAULT_PAUSE_BLUR_TIME);
        // An open dialog of the platform needs its button prompts.
        if (!isShowingSystemMessage) PersistantButtonController.Current.Live()?.HideAllButtons();
        CameraAnchors.OnAnchorChanged -= MatchAnchorLocation;
    }

    // Created when it is first needed, since the director's templates may not be loaded at the start.
    void FetchCamera()
    {
        if (uiCamera != null || VRUtils.IsVR || pauseGO == null) return;
        uiCamera = UIDirector.Current.Live()?.TemplateOf(uiCameraResource).Live()?.Instantiate(parent: Transform);
        if (uiCamera == null) return;
        if (pauseGO.Get<Canvas>() is { } canvas && uiCamera.Get<Camera>() is { } camera) canvas.Camera = camera;
        else LogLV.LogFormatE("PauseManager: Unable to set pause screen cavnas camera, mouse position on the pause menu will be incorrect.");
    }

    void MatchAnchorLocation()
    {
        if (ViewController.Instance.Live()?.Anchors.Live()?.Current.Live()?.Transform.Live() is { } anchor)
            Transform.SetPose(anchor.Position + anchor.Forward * _uiVRForwardMultiplier, anchor.Rotation);
    }

    void SetTimeScale(float scale)
    {
        timescaleAnim.Value = scale;
        TimeManager.JumpTo(scale);
    }

    void CompleteQuitGame()
    {
        disablePause = false;
        if (Global.HasInstance && Global.Instance.SceneLoader.Live() is { } scenes && Global.StartupSequenceComplete)
        {
            scenes.LoadMainMenuWithLoadingScreen();
            return;
        }
        KZNetUtils.DisconnectSelf(loadMenuScene: false);
        Scenes.Load(Global.MENU_SCENE_NAME);
    }

    static void Restart()
    {
        gameManager.Live()?.OnRestart();
        // The round may have ended during the fade. Then no scene loads, and nothing else would hide the loading screen.
        if (gameManager.Live() is not { CurrentState: GameManagerNew.GameState.ServerChangingScene }) LoadScreen!.HideLoadingScreen();
    }

    internal static void ResetStatics()
    {
        Instance = null;
        IsPaused = false;
        OnPauseToggled = null;
    }
}
