using KZ.Core;
using KZ.Core.Loading;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.UI.CoinScreen;
using KZ.View;
using KZ.View.Controllers;
using KZ.View.Effects;
using Skein.Components;
using Skein.Objects;
using Skein.Utils;

namespace KZ.Networking.Components.Client;

/// <summary>Shows the coin screen with the crews' scores after a round, and hides it again.</summary>
public sealed class KZClientPostroundScoreHandler : NetComponent
{
    const string uiCameraResource = "UICamera";

    /// <summary>The layers that the game's camera draws meanwhile: all but the score screen's own.</summary>
    const int UIMask = ~(1 << LoadScreenSystem.Layer);

    /// <summary>Seconds of the display's phases, in their order.</summary>
    const float ClearTime = 2, BlurTime = 1, ShowTime = 3.5f, FadeTime = 0.5f;

    static KZClientPostroundScoreHandler? instance;

    GameObject? uiCamera;
    Routine? _displayRunning;
    bool hasInitialSetup, _ShowScreen;

    /// <summary>Work that the server has asked for, done once at the end of the frame.</summary>
    bool setupDue, followDue, scoresDue, displayDue;

    /// <summary>The handler of the running client, or null.</summary>
    public static KZClientPostroundScoreHandler? Instance =>
        instance != null ? instance : instance = KZNetUtils.Model.Live()?.Get<KZClientPostroundScoreHandler>();

    static CoinScreenHandler? CoinScreen => Global.HasInstance ? Global.Instance.CoinScreenHandler : null;

    List<NetCrew> Crews => Model.GetCollection<NetCrew>(KZModelKeys.NET_CREWS) ?? [];
    Colour[] CrewColours => [.. Crews.Select(static crew => crew.CrewColor)];
    int[] CrewScores => [.. Crews.Select(static crew => crew.CrewPlaylistScore)];
    int MaxScore => Model.GetItem<NetInt>(KZModelKeys.GAME_WINS_COUNT)?.Value ?? 0;

    /// <summary>Whether the screen is skipped: after a restart, in a mode without one, and with a single crew.</summary>
    public bool ScoreScreenBlocked()
    {
        if (NetRoundOrganiser.Instance.Live() is { IsRestartingRound: true }) return true;
        if (!GameModes.Current.HasScoreScreen) return true;
        return NetUtils.IsLocalGame && GameManagerNew.Instance.Live()?.ActiveGameMode is { localSingleCrew: true };
    }

    /// <summary>Rebuilds the screen, with every crew at its score.</summary>
    public void SetupCoinScreen() => CoinScreen.Live()?.Setup(MaxScore, CrewColours, CrewScores);

    /// <summary>Hides the screen and its blur, or cancels a display that is about to start.</summary>
    public void HideScreen()
    {
        _ShowScreen = displayDue = false;
        if (uiCamera != null) uiCamera.SetActive(false);
        else if (!VRUtils.IsVR) return;
        if (CoinScreen.Live() is not { } screen) return;

        var blurred = screen.CoinScreenActive || _displayRunning is not null;
        if (screen.CoinScreenActive) screen.Hide();
        Stop(_displayRunning);
        _displayRunning = null;
        if (blurred) GlobalCamera.Current.Live()?.SetBlur(0, 0);
    }

    protected override void OnStarted()
    {
        if (!VRUtils.IsVR)
        {
            uiCamera = SessionInterface.Make(uiCameraResource, Transform);
            if (uiCamera == null) return;
            uiCamera.SetActive(false);
        }
        if (NetRoundOrganiser.Instance.Live() is not { } organiser) return;
        organiser.OnPostGameEnded += OnPostRoundBegin;
        organiser.OnGameSetup += OnLevelBegin;
        organiser.OnClientJoined += AskForSetup;
        Scenes.ActiveChanged += OnLevelChanged;
        LoadScreenSystem.OnLoadingScreenShown += HideScreen;
        Model.Subscribe<NetCrew>(KZModelKeys.NET_CREWS, OnCrewChanged, OnCrewChanged, OnCrewChanged);
    }

    protected override void OnLateFrame()
    {
        if (setupDue) SetupCoinScreen();
        else if (followDue) CoinScreen.Live()?.Follow(MaxScore, CrewColours, CrewScores);
        if (scoresDue)
            CoinScreen.Live()?.UpdateHandler([.. Crews.Select(static crew => new ScoreSimplifier([crew.CrewColor], crew.CrewPlaylistScore))]);
        if (displayDue)
        {
            Stop(_displayRunning);
            _displayRunning = Run(Display());
        }
        setupDue = followDue = scoresDue = displayDue = false;
        if (_ShowScreen && !ScoreScreenBlocked()) CoinScreen.Live()?.Show();
    }

    protected override void OnDestroyed()
    {
        HideScreen();
        CoinScreen.Live()?.ClearSpawnedEntries();
        if (NetRoundOrganiser.Instance.Live() is { } organiser)
        {
            organiser.OnPostGameEnded -= OnPostRoundBegin;
            organiser.OnGameSetup -= OnLevelBegin;
            organiser.OnClientJoined -= AskForSetup;
            organiser.OnPreLevelLoad -= OnNewLevelBegin;
        }
        if (ViewController.Instance.Live() is { } view) (view.overrideTrackingTarget, view.OverrideStopTracking) = (default, false);
        Scenes.ActiveChanged -= OnLevelChanged;
        LoadScreenSystem.OnLoadingScreenShown -= HideScreen;
        Model.Unsubscribe<NetCrew>(KZModelKeys.NET_CREWS, OnCrewChanged, OnCrewChanged, OnCrewChanged);
        uiCamera.Live()?.Destroy();
    }

    // A new score waits for the end of the round, so that its star inflates in view.
    void OnCrewChanged(NetCrew crew) => followDue = true;

    void AskForSetup() => setupDue = true;

    void OnLevelChanged(Scene previous, Scene next) => HideScreen();

    void OnLevelBegin()
    {
        if (!hasInitialSetup) SetupCoinScreen();
        hasInitialSetup = true;
        HideScreen();
    }

    void OnPostRoundBegin()
    {
        var organiser = NetRoundOrganiser.Instance!;
        organiser.OnPreLevelLoad -= OnNewLevelBegin;
        organiser.OnPreLevelLoad += OnNewLevelBegin;
        (scoresDue, displayDue) = (true, !ScoreScreenBlocked());
    }

    void OnNewLevelBegin()
    {
        AskForSetup();
        NetRoundOrganiser.Instance!.OnPreLevelLoad -= OnNewLevelBegin;
    }

    IEnumerator<Wait> Display()
    {
        CoinScreen.Live()?.AppendSetup(MaxScore, CrewColours, 0);
        if (uiCamera != null)
        {
            if (ViewController.PlayersCamera.Live() is { } eye) eye.Mask = UIMask;
            uiCamera.SetActive(true);
        }
        yield return ClearTime;
        GlobalCamera.Current.Live()?.SetBlur(1, BlurTime);
        yield return BlurTime;
        _ShowScreen = true;
        yield return ShowTime;
        // In a network game the screen stays until the server goes on.
        if (NetUtils.IsLocalGame) EffectsRegistry.Play("fade", HideScreen, FadeTime, 0f, 1f);
        _displayRunning = null;
    }

    internal static void ResetStatics() => instance = null;
}
