using KZ.Input;
using KZ.Platform.Lobby;
using LV.CorePlatform;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.UI;

/// <summary>The seconds before a launch, in real time. It waits while anybody designs, and ends when nobody is ready or a pad is pulled.</summary>
/// <remarks>Every one that is switched on starts over when all are ready: switch on one at a time.</remarks>
public sealed class StartGameCountdown : Component
{
    public const string StartButtonName = "StartGame";

    /// <summary>It has reached zero.</summary>
    public readonly Bindable Complete = new();

    /// <summary>A countdown has begun, or has been called off. Waiting and going on raise neither.</summary>
    public readonly Bindable OnTimerStart = new(), OnTimerEnded = new();

    /// <summary>For a scene to raise; the countdown itself raises neither.</summary>
    public readonly Bindable Start = new(), Terminated = new();

    public bool _resetOnStart = true;
    public float _countdownTimer = 4;

    float _currentCountdown = 5;
    Routine? _countdownCoroutine;

    /// <summary>The seconds left, in every frame but the last.</summary>
    public event Action<float>? OnTimerChanged;
    public event Action<bool>? OnTimerActive;

    /// <summary>Begun and not called off: running, waiting or complete.</summary>
    public bool Begun { get; private set; }

    /// <summary>It runs, or has run out.</summary>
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

    /// <summary>Halts the count. While the lobby is still counting down, it starts over once all are ready.</summary>
    public void StopTimer()
    {
        if (!LobbyParts.CountingDown) OnTimerEnded.Raise();
        if (!CountdownActive) return;
        Stop(_countdownCoroutine);
        _countdownCoroutine = null;
        SafeCall.Raise(OnTimerActive, false);
    }

    public void SettingChanged() => StopTimer();

    /// <summary>Calls the start off, also one that waits, and gives the menu back to the players.</summary>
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
