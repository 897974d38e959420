using KZ.Input;
using KZ.Platform.Lobby;
using LV.CorePlatform;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.UI;

/// <summary>
/// The countdown before a match, in real time. It pauses while a player is choosing, and is cancelled when nobody is ready or a gamepad
/// disconnects.
/// </summary>
/// <remarks>Every enabled countdown starts when all players are ready, so only one may be enabled at a time.</remarks>
public sealed class StartGameCountdown : Component
{
    public const string StartButtonName = "StartGame";

    /// <summary>Raised when the countdown reaches zero.</summary>
    public readonly Bindable Complete = new();

    /// <summary>Raised when a countdown begins, and when it is cancelled. A pause raises neither.</summary>
    public readonly Bindable OnTimerStart = new(), OnTimerEnded = new();

    /// <summary>Never raised by the countdown itself; scenes may use them.</summary>
    public readonly Bindable Start = new(), Terminated = new();

    public bool _resetOnStart = true;
    public float _countdownTimer = 4;

    float _currentCountdown = 5;
    Routine? _countdownCoroutine;

    /// <summary>Raised in every frame of the countdown, with the remaining seconds.</summary>
    public event Action<float>? OnTimerChanged;
    public event Action<bool>? OnTimerActive;

    /// <summary>Whether the countdown has begun and has not been cancelled. It may be paused or complete.</summary>
    public bool Begun { get; private set; }

    /// <summary>Whether the countdown is running or has reached zero.</summary>
    public bool CountdownActive => _countdownCoroutine is not null;

    public void StartTimer()
    {
        if (_resetOnStart) _currentCountdown = _countdownTimer;
        if (CountdownActive) return;
        Begun = true;
        if (!LobbyParts.CountingDown)
        {
            LobbyParts.State.Live()?.CurrentState = LobbyState.SetStates.LobbyCountdown;
            OnTimerStart.Raise();
        }
        _countdownCoroutine = Run(Countdown());
        SafeCall.Raise(OnTimerActive, true);
        KZUIInputHandler.OverrideUIInput = true;
    }

    /// <summary>Pauses the countdown. It begins again when all players are ready, unless the lobby has left its countdown state.</summary>
    public void StopTimer()
    {
        if (!LobbyParts.CountingDown) OnTimerEnded.Raise();
        if (!CountdownActive) return;
        Stop(_countdownCoroutine);
        _countdownCoroutine = null;
        SafeCall.Raise(OnTimerActive, false);
    }

    public void SettingChanged() => StopTimer();

    /// <summary>Cancels the countdown, also a paused one, and returns control of the menu to the players.</summary>
    public void TerminateTimer()
    {
        _currentCountdown = _countdownTimer;
        if (Begun)
        {
            if (LobbyParts.State.Live() is not { } lobby) return;
            Begun = false;
            if (!lobby.CurrentState.HasFlag(LobbyState.State.InGame)) lobby.CurrentState = LobbyState.SetStates.LobbyIdle;
            KZUIInputHandler.OverrideUIInput = false;
            if (GameObject.Active) Find.ByName(StartButtonName)?.Get<Button>()?.Interactable = true;
        }
        StopTimer();
    }

    public void OnControllerDisconnected(InputUser user, ref InputDevice device, int userIndex) => Abort();

    protected override void OnEnabled()
    {
        LocalBruiserSetupTracker.OnStateChange += StateChanged;
        PlatformEvents.OnMainUserStateEvent += PlatformEvents_OnMainUserStateEvent;
        if (EngineInputSystemManager.HasInstance) EngineInputSystemManager.Instance.OnControllerDisconnectedDelegate += OnControllerDisconnected;
        _currentCountdown = _countdownTimer;
    }

    protected override void OnDisabled()
    {
        LocalBruiserSetupTracker.OnStateChange -= StateChanged;
        PlatformEvents.OnMainUserStateEvent -= PlatformEvents_OnMainUserStateEvent;
        if (EngineInputSystemManager.HasInstance) EngineInputSystemManager.Instance.OnControllerDisconnectedDelegate -= OnControllerDisconnected;
        KZUIInputHandler.OverrideUIInput = false;
        TerminateTimer();
    }

    IEnumerator<Wait> Countdown()
    {
        for (_currentCountdown = _countdownTimer; _currentCountdown > 0; _currentCountdown -= Clock.RealDelta)
        {
            SafeCall.Raise(OnTimerChanged, _currentCountdown);
            yield return Wait.NextFrame;
        }
        Complete.Raise();
    }

    void StateChanged(LocalPlayerInfomationCache player, PlayerState old)
    {
        if (!LobbyParts.CountingDown) return;
        if (!LobbyParts.AnybodyReady) TerminateTimer();
        else if (player.CurrentState == PlayerState.InActive) _currentCountdown = _countdownTimer;
        else if (player.CurrentState == PlayerState.Designing) StopTimer();
        if (LobbyParts.Local!.AllActiveBruisersReady()) StartTimer();
    }

    void PlatformEvents_OnMainUserStateEvent(bool effect) => Abort();
    void OnControllerDisconnected(ref InputDevice device, int userIndex) => Abort();

    void Abort()
    {
        TerminateTimer();
        LobbyParts.Local.Live()?.ForceAllAToB(PlayerState.Ready, PlayerState.Designing);
    }
}
