using KZ.Game.Tool.ActorEvents;
using Voriz;
using Wire;

namespace KZ.Game.Tool;

/// <summary>Protects bruisers for a while, on the server. Say how: it sets neither flag by default.</summary>
/// <remarks>Switched off, it leaves the flags that it has given.</remarks>
public sealed class InvulnerableZone : Component, IActorOnTriggerEvent
{
    /// <summary>Who has lost the protection may get it again.</summary>
    public bool _reapply;

    /// <summary>Seconds of protection, counted down over the bruiser. With 0 or less it never ends, not even outside.</summary>
    public float _timer = 5;

    /// <summary>The zone is the box around this collider; a bruiser is inside with its chest.</summary>
    public Collider? _bounds;

    public bool _gainOnEnter = true, _lossOnLeft = true;
    public bool _invulnerable, _immortal;

    /// <summary>Swaps inside and outside.</summary>
    public bool _inverse;

    /// <summary>Seconds without protection after its time has run out.</summary>
    public float _coolDown = 1;

    /// <summary>Whom it has protected, each with the countdown or cooldown that still runs.</summary>
    readonly Dictionary<Actor, Routine?> _activeBruisers = [];

    public void Event(Actor bruiser) => StartInvulnerablility(bruiser);

    public void StartInvulnerablility(Actor bruiser)
    {
        if (!Enabled || _activeBruisers.ContainsKey(bruiser)) return;
        Protect(bruiser, true);
        _activeBruisers[bruiser] = _timer > 0 ? Run(CountDown(bruiser)) : null;
    }

    public void EndInvulnerablility(Actor bruiser, bool cooldown)
    {
        if (_activeBruisers.GetValueOrDefault(bruiser) is null) return;
        Protect(bruiser, false);
        Release(bruiser, forget: _reapply);
        if (_reapply && cooldown) _activeBruisers[bruiser] = Run(CoolDown(bruiser));
    }

    protected override void OnEnabled()
    {
        if (!NetworkServer.active)
        {
            Enabled = false;
            return;
        }
        Actor.OnActorDestroyed += OnActorDestroyed;
        Actor.OnActorStateChangedServer += OnStateChanged;
    }

    protected override void OnFrame()
    {
        if (!(_gainOnEnter || _lossOnLeft) || _bounds == null) return;
        var zone = _bounds.Bounds;
        foreach (var bruiser in Actor.CachedActors)
        {
            var inside = zone.Intersects(bruiser.bodyHandeler.Chest.PartCollider!.Bounds) != _inverse;
            if (!inside && _lossOnLeft) EndInvulnerablility(bruiser, cooldown: false);
            if (inside && _gainOnEnter) StartInvulnerablility(bruiser);
        }
    }

    protected override void OnDisabled()
    {
        Actor.OnActorDestroyed -= OnActorDestroyed;
        Actor.OnActorStateChangedServer -= OnStateChanged;
        StopAll();
        _activeBruisers.Clear();
    }

    IEnumerator<Wait> CountDown(Actor bruiser)
    {
        yield return Wait.For(OverheadCountdown.Count(bruiser, _timer));
        EndInvulnerablility(bruiser, cooldown: true);
    }

    IEnumerator<Wait> CoolDown(Actor bruiser)
    {
        yield return _coolDown;
        _activeBruisers.Remove(bruiser);
    }

    void Protect(Actor bruiser, bool on)
    {
        if (_immortal) bruiser.statusHandeler.immortal = on;
        if (_invulnerable) bruiser.statusHandeler.invulnerable = on;
    }

    void OnActorDestroyed(Actor bruiser) => Release(bruiser, forget: true);

    void OnStateChanged(Actor bruiser, int connection, Actor.ActorState state)
    {
        if (state == Actor.ActorState.Dead) Release(bruiser, forget: _reapply);
    }

    /// <summary>Stops what runs for a bruiser. One that is not forgotten is never protected again.</summary>
    void Release(Actor bruiser, bool forget)
    {
        if (!_activeBruisers.Remove(bruiser, out var routine)) return;
        Stop(routine);
        if (!forget) _activeBruisers[bruiser] = null;
    }
}
