using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Utils;
using Skein.Components;
using Skein.Utils;
using Voriz;

namespace KZ.Achievements;

/// <summary>A trigger volume of an <see cref="AchievementTriggerDetector"/>, which stays active for a while after it has fired.</summary>
/// <remarks>Bruisers are tracked from the set-up of the round on. The hold types never fire.</remarks>
public sealed class AchievementTrigger
{
    public AchievementTriggerType TriggerType;

    /// <summary>Used when <see cref="TriggerColliders"/> is empty.</summary>
    public Collider? TriggerCollider;

    public Collider[] TriggerColliders = [];

    /// <summary>The object that the types without a bruiser listen for.</summary>
    public GameObject? TriggerListenObj;

    public BodyEnum[] ActorListenPart = [BodyEnum.Any];

    /// <summary>
    /// Seconds for which the trigger stays active after it has fired. Below 0 it stays active for good, with 0 it never is.
    /// </summary>
    public float TriggerCancelTime = 1;

    public bool AliveBruisersOnly = true;

    bool _isLastTrigger;
    AchievementTriggerDetector? _parentTrig;
    TriggerBruiserTracker[]? bruiserTrackers;
    float _lastTriggerTime;

    bool ForBruisers => TriggerType.TriggerTypeIsBruiser();

    /// <param name="isLast">Whether this trigger can complete the detector.</param>
    public void Init(AchievementTriggerDetector handler, bool isLast)
    {
        _parentTrig = handler;
        _isLastTrigger = isLast;
        _lastTriggerTime = TriggerCancelTime;
        foreach (var volume in TriggerColliders) Listen(volume);
        if (TriggerColliders.Length == 0 && TriggerCollider != null) Listen(TriggerCollider);

        if (NetRoundOrganiser.Instance.Live() is { } organiser)
        {
            organiser.OnGameSetup += SetupBruiserTracking;
            return;
        }
        Skein.NetworkManager.OnClientStarted += OnNetRoundOrganiserStarted;
        Skein.NetworkManager.OnServerStarted += OnNetRoundOrganiserStarted;
    }

    public void OnNetRoundOrganiserStarted()
    {
        CleanUp();
        if (NetRoundOrganiser.Instance.Live() is { } organiser) organiser.OnGameStart += SetupBruiserTracking;
    }

    /// <summary>Resets the tracking to the bruisers that take part now.</summary>
    public void SetupBruiserTracking()
    {
        bruiserTrackers =
        [
            .. NetUtils.GetParticipatingPlayers<NetBruiser>(includeGameOver: true).Select(KZNetUtils.GetActor).OfType<Actor>()
                .Select(bruiser => new TriggerBruiserTracker(bruiser, TriggerCancelTime)),
        ];
        if (NetRoundOrganiser.Instance.Live() is { } organiser) organiser.OnGameSetup -= SetupBruiserTracking;
    }

    /// <summary>Unsubscribes from all events.</summary>
    public void CleanUp()
    {
        Skein.NetworkManager.OnClientStarted -= OnNetRoundOrganiserStarted;
        Skein.NetworkManager.OnServerStarted -= OnNetRoundOrganiserStarted;
        if (NetRoundOrganiser.Instance.Live() is not { } organiser) return;
        organiser.OnGameSetup -= SetupBruiserTracking;
        organiser.OnGameStart -= SetupBruiserTracking;
    }

    /// <summary>Advances the timers by one frame.</summary>
    public void Advance()
    {
        if (!ForBruisers) Age(ref _lastTriggerTime);
        else foreach (var tracker in bruiserTrackers ?? []) Age(ref tracker.lastTriggerTime);
    }

    public bool IsActive() => ForBruisers
        ? Refuse("Trigger is bruiser type, but was not passed a bruiser during an activity check - ignoring")
        : IsStillActive(_lastTriggerTime);

    public bool IsActive(Actor? bruiserRef)
    {
        if (bruiserRef == null) return Refuse("Trigger is not bruiser type, but was passed a bruiser during an activity check - ignoring");
        if (!ForBruisers) return IsActive();
        if (Ignores(bruiserRef)) return false;
        if (bruiserTrackers is null) return Refuse("Trigger was asked for an activity check before bruisers were initialised");
        return TrackerOf(bruiserRef) is { achievementUnlocked: false } tracker && IsStillActive(tracker.lastTriggerTime);
    }

    /// <summary>Fires the trigger for an object.</summary>
    public void OnTriggered()
    {
        if (ForBruisers)
        {
            Refuse("Trigger is bruiser type, but was not passed a bruiser during a trigger check - ignoring");
            return;
        }
        if (_parentTrig == null || !_parentTrig.CheckAllowedTrigger(this, null)) return;
        _lastTriggerTime = 0;
        if (_isLastTrigger) _parentTrig.OnFinalConditionComplete(null);
    }

    /// <summary>Fires the trigger for a bruiser.</summary>
    public void OnTriggered(Actor? bruiserRef)
    {
        if (!ForBruisers || ReferenceEquals(bruiserRef, null))
        {
            Refuse("Trigger is not bruiser type, but was passed a bruiser during a trigger check - ignoring");
            return;
        }
        if (bruiserRef == null || Ignores(bruiserRef) || _parentTrig == null || !_parentTrig.CheckAllowedTrigger(this, bruiserRef)) return;
        var tracker = TrackerOf(bruiserRef);
        if (tracker is { achievementUnlocked: true }) return;
        tracker?.lastTriggerTime = 0;
        if (_isLastTrigger && _parentTrig.OnFinalConditionComplete(bruiserRef)) tracker?.achievementUnlocked = true;
    }

    /// <summary>Lets a bruiser try again after a failed post-condition.</summary>
    public void AlertBruiserFailed(Actor? bruiser) => TrackerOf(bruiser)?.achievementUnlocked = false;

    void Listen(Collider volume)
    {
        var detection = volume.GameObject.Add<TriggerDetection>();
        var enter = TriggerType.TriggerTypeIsEnter();
        var exit = TriggerType.TriggerTypeIsExit();
        if (ForBruisers)
            detection.Setup(enter ? OnTriggered : null, exit ? OnTriggered : null, alwaysTrigger: false, TriggerType.ListenedParts(ActorListenPart));
        else
            detection.Setup(enter ? OnTriggered : null, exit ? OnTriggered : null, TriggerListenObj != null ? [TriggerListenObj] : []);
    }

    TriggerBruiserTracker? TrackerOf(Actor? bruiser) => Array.Find(bruiserTrackers ?? [], one => ReferenceEquals(one.bruiserRef, bruiser));
    bool Ignores(Actor bruiser) => AliveBruisersOnly && bruiser.actorState == Actor.ActorState.Dead;

    // A timer starts at the cancel time, and firing sets it to 0. With a negative cancel time only 0 counts as fired.
    bool IsStillActive(float timer) => timer < TriggerCancelTime || TriggerCancelTime < 0 && timer > -0.1f;

    void Age(ref float timer)
    {
        if (timer >= 0 && timer < TriggerCancelTime) timer += Clock.Delta;
    }

    static bool Refuse(string warning)
    {
        LogLV.LogFormatW(warning);
        return false;
    }
}
