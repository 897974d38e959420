using KZ.Platform.Lobby;
using KZ.UI.Menu;
using Skein.Contexts;

namespace KZ.Game;

/// <summary>
/// The only place that sets the time scale. Pause, menus, lobby and developer tools say what they want, and this component decides.
/// </summary>
public sealed class TimeManager : Component
{
    const float Fastest = 25;

    /// <summary>The change of the time scale in a real second while it eases.</summary>
    public float _changeSpeed = 1;

    static float? frozenAt;

    float _gameplayTarget = 1, _pauseTarget;

    /// <summary>The time scale of a match at one machine that was started from the lobby.</summary>
    public float GamePlayTime
    {
        get => _gameplayTarget;
        set => _gameplayTarget = Math.Clamp(value, 0, Fastest);
    }

    /// <summary>The time scale of such a match while it is paused.</summary>
    public float PauseTime
    {
        get => _pauseTarget;
        set => _pauseTarget = Math.Clamp(value, 0, Fastest);
    }

    /// <summary>The time scale that a developer has set; only the pause overrides it.</summary>
    public static float? DeveloperScale { get; set; }

    /// <summary>Stops the match behind a window without pausing it. The time scale returns to what it was when this is unset.</summary>
    public static bool Frozen
    {
        get => frozenAt is not null;
        set
        {
            if (value == Frozen) return;
            var before = frozenAt;
            frozenAt = value ? Clock.Scale : null;
            JumpTo(before ?? 0);
        }
    }

    static bool LobbyPlays => LobbyManager.Instance.Live()?.LobbyStates.Live() is { } lobby && (lobby.CurrentState & LobbyState.State.InGame) != 0;

    /// <summary>Sets the scale without easing.</summary>
    public static void JumpTo(float scale) => Clock.Scale = scale;

    protected override void OnFrame()
    {
        if (Frozen)
        {
            JumpTo(0);
            return;
        }
        // Only a game on one machine can stop: the other machines would play on.
        if (DeveloperScale is { } chosen && !PauseManager.IsPaused) JumpTo(chosen);
        else if (GlobalManager.HasInstance && GlobalManager.I!.ForcesNormalTime) JumpTo(1);
        else if (!NetMemberContext.LocalHostedGame) EaseTo(1);
        else if (PauseManager.Instance.Live() is not { } pause) EaseTo(LobbyPlays ? Clock.Scale : 1);
        else if (LobbyPlays) EaseTo(PauseManager.IsPaused ? PauseTime : GamePlayTime);
        else JumpTo(pause.timescale);
    }

    internal static void ResetStatics() => DeveloperScale = frozenAt = null;

    void EaseTo(float target) => JumpTo(Maths.MoveTowards(Clock.Scale, target, Clock.RealDelta * _changeSpeed));
}
