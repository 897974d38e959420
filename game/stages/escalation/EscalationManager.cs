/*
 * Counts down a round's escalation time on the server and, frame by frame, lets each registered
 * escalation test its condition and fire. On creation it indexes the settings assets by scene name
 * and hooks the round organiser, at once or when networking starts. Game setup then picks the
 * settings for the scene and mode before raising OnSetupComplete, because escalations answer that
 * event by registering and are judged by the flags just set. Game start begins the countdown,
 * which player deaths can shorten.
 */
using Skein.Components;
using Skein.Utils;
using Voriz;
using Wire;
using NetworkManager = Skein.NetworkManager;

namespace KZ.Game.Escalation;

/// <summary>Runs a stage's escalation clock and fires the escalations that are due. On clients it stays idle.</summary>
public sealed class EscalationManager : Component
{
    /// <summary>Registered escalations that have not fired yet.</summary>
    public readonly List<EscalationBase> allEscalations = [];

    /// <summary>
    /// Escalations by type. Firing removes an entry from allEscalations only, so these keep it
    /// until the next Setup.
    /// </summary>
    public readonly List<EscalationBase> minorEscalations = [], majorEscalations = [], finalEscalations = [];

    readonly Dictionary<string, EscalationData> escalationSceneData = [];
    bool _allowMinors, _allowMajors, _allowFinals, _canEscalateOnPlayerDeath;
    float _escalationDuration, _escalationTimeRemaining;
    Routine? escalationRoutine;
    GameManagerNew? _gm;
    NetRoundOrganiser? organiser;

    /// <summary>Raised when a round has been set up, so that escalations register.</summary>
    public event Action? OnSetupComplete;

    public bool CanEscalate => _allowMinors || _allowMajors || _allowFinals;
    public float EscalationDuration => _escalationDuration;
    public float EscalationTimeRemaining => _escalationTimeRemaining;

    public bool IsAllowedEscalation(EscalationType type) => type switch
    {
        EscalationType.Minor => _allowMinors,
        EscalationType.Major => _allowMajors,
        EscalationType.Final => _allowFinals,
        _ => false,
    };

    /// <summary>Returns false when the escalation's type takes no part in this round.</summary>
    public bool RegisterEscalation(EscalationBase escalation)
    {
        if (!IsAllowedEscalation(escalation.escalationType)) return false;
        // The check above has rejected unknown types, so the default arm receives only Final.
        var ofType = escalation.escalationType switch
        {
            EscalationType.Minor => minorEscalations,
            EscalationType.Major => majorEscalations,
            _ => finalEscalations,
        };
        ofType.Add(escalation);
        allEscalations.Add(escalation);
        return true;
    }

    /// <summary>Loads a scene's settings for the current game mode, and lets the escalations register.</summary>
    public void Setup(string sceneName)
    {
        if (_gm == null) _gm = Find.First<GameManagerNew>();
        allEscalations.Clear();
        minorEscalations.Clear();
        majorEscalations.Clear();
        finalEscalations.Clear();
        if (escalationSceneData.TryGetValue(sceneName, out var data) && _gm != null)
        {
            // Compares for equality, not by flag. With no active mode nothing matches, and if
            // several entries match, the last one wins.
            foreach (var entry in data.sceneData.gameModeData)
                if (entry.gamemode == _gm.ActiveGameMode?.ModeType) Take(entry);
        }
        else
        {
            // Without settings or a game manager, every type is refused and the duration is 0, so
            // the clock's loop has nothing to run.
            Take(default);
        }
        SafeCall.Raise(OnSetupComplete);
    }

    protected override void OnCreated()
    {
        if (!NetworkServer.active) return;
        if (NetRoundOrganiser.Instance != null)
        {
            FollowRounds();
        }
        else
        {
            NetworkManager.OnClientStarted += FollowRounds;
            NetworkManager.OnServerStarted += FollowRounds;
        }
        // Assigning through the indexer lets a later asset for the same scene replace an earlier
        // one, where Add would throw.
        foreach (var data in EscalationUtils.FindAllEscalationDataAssets()) escalationSceneData[data.sceneData.sceneName] = data;
    }

    protected override void OnDestroyed()
    {
        StopWaiting();
        Actor.OnActorStateChangedServer -= OnActorStateChanged;
        if (organiser == null) return;
        organiser.OnGameSetup -= OnGameSetup;
        organiser.OnGameStart -= OnGameStart;
    }

    void FollowRounds()
    {
        // Either network event may call this first. Dropping both keeps the other from subscribing
        // to the organiser a second time.
        StopWaiting();
        organiser = NetRoundOrganiser.Instance;
        if (organiser == null) return;
        organiser.OnGameSetup += OnGameSetup;
        organiser.OnGameStart += OnGameStart;
    }

    void StopWaiting()
    {
        NetworkManager.OnClientStarted -= FollowRounds;
        NetworkManager.OnServerStarted -= FollowRounds;
    }

    void Take(GameModeEscalation entry)
    {
        _allowMinors = entry.enableMinorEscalations;
        _allowMajors = entry.enableMajorEscalations;
        _allowFinals = entry.enableFinalEscalations;
        _escalationDuration = _escalationTimeRemaining = entry.escalationDuration;
        _canEscalateOnPlayerDeath = entry.enableEscalateOnPlayerDeath;
        // Unsubscribing first makes a death count once, however many rounds are set up.
        Actor.OnActorStateChangedServer -= OnActorStateChanged;
        if (_canEscalateOnPlayerDeath) Actor.OnActorStateChangedServer += OnActorStateChanged;
    }

    void OnGameSetup() => Setup(Scenes.Active.Name);

    void OnGameStart() => escalationRoutine ??= Run(RunClock());

    IEnumerator<Wait> RunClock()
    {
        while (_escalationTimeRemaining > 0)
        {
            _escalationTimeRemaining = Math.Max(_escalationTimeRemaining - Clock.Delta, 0);
            // Runs backwards because RemoveAt shifts only the entries after i, which have already
            // been visited. Destroyed escalations are dropped without firing. The frame in which
            // the time reaches 0 still gets this pass.
            for (var i = allEscalations.Count - 1; i >= 0; i--)
            {
                var escalation = allEscalations[i];
                if (escalation != null) escalation.OnUpdate();
                if (escalation == null || escalation.TryActivate()) allEscalations.RemoveAt(i);
            }
            yield return Wait.NextFrame;
        }
    }

    void OnActorStateChanged(Actor actor, int connectionID, Actor.ActorState state)
    {
        if (state != Actor.ActorState.Dead || _escalationTimeRemaining <= 0) return;
        // A death removes one player's share of the time left: with 4 players counted, 120 seconds
        // become 90, and a second death at the same count leaves 67.5. With one player, nothing is
        // left and the clock ends. The minimum of 1 avoids dividing by zero.
        _escalationTimeRemaining -= _escalationTimeRemaining / Math.Max(NetUtils.GetCurrentPlayerCount(), 1);
    }
}
