using KZ.Core;
using KZ.Core.UI;
using KZ.Game;
using KZ.Localisation;
using KZ.View;
using KZ.View.UI;
using Skein.Components.Client;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Voriz;
using Wire;

/// <summary>
/// Tells a spectator what the camera shows: a label while other players still load, and the name of the spectated bruiser.
/// </summary>
public sealed partial class CameraTrackingHandler : Component
{
    const string Loading = "<GAMESTATE_LOADING_PLAYERS>", Spectating = "<SPECTATING>";
    const float UntilReplaced = 9999;

    /// <summary>The object of the label, with its text.</summary>
    public GameObject? spectatingUI;

    /// <summary>Moves the label in front of the viewer in a headset.</summary>
    public UIController? spectatingUIController;

    public float SpectatingLabelDuration = 3, animFadeDuration = 0.25f;

    float timer;
    bool showingSpectatingLabel, overrideVisible, _BlockShowingLabel;
    Label? _SpectatingText;
    TextBinding? _SpectatingLocStringEvent;
    CMTargetGroupHandler? _TargetGroupHandler;
    CMTargetGroupPool? _TargetGroups;

    /// <summary>Free for tools. It returns to 0 when there is nobody to watch.</summary>
    public int trackedPlayerIndex { get; set; }

    /// <summary>Hides the label at the end of a session.</summary>
    public void Reset()
    {
        SetSpecatatingTextEnabled(false);
        SpectatingTarget = null;
    }

    public void SetSpecatatingTextEnabled(bool enabled) => spectatingUI.Live()?.SetActive(enabled);

    /// <summary>Shows the text of a key. An empty key clears the label.</summary>
    /// <param name="untilReplaced">Whether the label stays until another text replaces it.</param>
    public void SetSpectatingLabel(string key, bool untilReplaced = false)
    {
        if (_SpectatingText == null || _SpectatingText.Text == key) return;
        // The label's text has angle brackets around its key, and the key of the binding has none.
        var entry = key.AsSpan().Trim("<>");
        if (_SpectatingLocStringEvent != null && !entry.SequenceEqual(_SpectatingLocStringEvent.Key))
            _SpectatingLocStringEvent.SetStringReference(entry.ToString());
        if (key == "") _SpectatingText.Text = "";
        timer = untilReplaced ? UntilReplaced : SpectatingLabelDuration;
        if (!showingSpectatingLabel) Fade(1, animFadeDuration);
        showingSpectatingLabel = true;
        if (VRUtils.IsVR) spectatingUIController.Live()?.MatchCameraLocation();
    }

    /// <summary>Whether the player wants to see the spectator's label and names.</summary>
    static bool TellsSpectators => !Global.HasInstance || Global.Instance.UIManager.Live() is not { SpectatingUI: false };

    /// <summary>Whether a player of this machine still has a living bruiser.</summary>
    public bool TryTrackLocalPlayers() => Actor.LocalPlayers.Exists(static one => one.actorState != Actor.ActorState.Dead && !one.IsAI);

    /// <summary>Clears the label, and keeps it hidden in the menu.</summary>
    public void CheckValidInCurrentScene()
    {
        SetSpectatingLabel("");
        _BlockShowingLabel = Scenes.Active.Name.Equals("menu", StringComparison.OrdinalIgnoreCase);
    }

    protected override void OnStarted()
    {
        if (spectatingUI == null || !Global.HasInstance || Global.Instance.UIManager.Live() is not { } settings) return;
        (_SpectatingText, _SpectatingLocStringEvent) = (spectatingUI.Get<Label>(), spectatingUI.Get<TextBinding>());
        SetSpecatatingTextEnabled(settings.SpectatingUI);
        if (_SpectatingText == null) return;
        Fade(0, 0);
        Subscribe();
        CheckValidInCurrentScene();
    }

    protected override void OnFrame()
    {
        if (_SpectatingText == null || NetUtils.NManager.Live() is not { isNetworkActive: true } || _BlockShowingLabel) return;
        FindCamera();
        if (overrideVisible || showingSpectatingLabel) CountDown();
        overrideVisible = NetworkClient.active && !NetUtils.IsLocalGame;
        if (!NetworkClient.active) return;

        if (overrideVisible && WaitsForPlayers) SetSpectatingLabel(Loading, untilReplaced: true);
        else if (VRUtils.IsVR) SetSpectatingLabel(NetUtils.IsLocalGame || !TellsSpectators || TryTrackLocalPlayers() ? "" : Spectating);
        else if (!FollowSpectator()) return;
        if (overrideVisible) SetSpecatatingTextEnabled(true);
    }

    protected override void OnDestroyed()
    {
        Unsubscribe();
        _TargetGroupHandler.Live()?.OnLocalGroupDead -= OnLocalBruisersDead;
    }

    static bool WaitsForPlayers =>
        NetUtils.Model.Live()?.GetItem<NetInt>(NetModelKeys.GAME_STATE)?.Value == (int)GameManagerNew.GameState.WaitingForClientsToLoad;

    void CountDown()
    {
        timer -= Clock.Delta;
        if (timer > 0) return;
        if (showingSpectatingLabel) Fade(0, animFadeDuration);
        showingSpectatingLabel = false;
        HideActorName(_SpectatingTarget);
    }

    /// <summary>Shows whom the camera spectates. False while there is nothing to see.</summary>
    bool FollowSpectator()
    {
        if (Actor.CachedActors.Count == 0) return false;
        SetSpectatingLabel("");
        if (TryTrackLocalPlayers()) return true;
        if (Actor.RemoteActors.Count == 0) trackedPlayerIndex = 0;
        if (Actor.RemoteActors.Count == 0 || _TargetGroups == null || _TargetGroups.AllLiving is null) return false;
        SetSpectatingText(true);
        return true;
    }

    void Fade(float alpha, float seconds) =>
        _SpectatingText!.CrossFade(Colour.White.WithAlpha(alpha), seconds, ignoreTimeScale: false, withAlpha: true);

    void FindCamera()
    {
        if (_TargetGroups == null && CMTargetGroupPool.HasInstance) _TargetGroups = CMTargetGroupPool.Instance;
        if (_TargetGroupHandler != null || !CMTargetGroupHandler.HasInstance) return;
        _TargetGroupHandler = CMTargetGroupHandler.Instance;
        _TargetGroupHandler!.OnLocalGroupDead += OnLocalBruisersDead;
    }

    // Called again after each reset of the network manager, which removes its subscribers.
    void Subscribe()
    {
        Unsubscribe();
        Global.OnResetNetworkManager += Subscribe;
        Skein.NetworkManager.OnClientStopped += Reset;
        Skein.NetworkManager.OnServerStopped += Reset;
        Skein.NetworkManager.OnHostStopped += Reset;
        UIManager.OnSpectatingUIChanged += SetSpecatatingTextEnabled;
        NetClientExit.OnClientDisconnected += OnDisconnected;
        Scenes.Loaded += OnSceneLoaded;
    }

    void Unsubscribe()
    {
        Global.OnResetNetworkManager -= Subscribe;
        Skein.NetworkManager.OnClientStopped -= Reset;
        Skein.NetworkManager.OnServerStopped -= Reset;
        Skein.NetworkManager.OnHostStopped -= Reset;
        UIManager.OnSpectatingUIChanged -= SetSpecatatingTextEnabled;
        NetClientExit.OnClientDisconnected -= OnDisconnected;
        Scenes.Loaded -= OnSceneLoaded;
    }

    void OnDisconnected(string reason) => SetSpectatingText(false);
    void OnSceneLoaded(Scene scene, LoadMode mode) => CheckValidInCurrentScene();
}
