using KZ.Game.Tool.ActorEvents;
using Voriz;
using Wire;

namespace KZ.Game.Tool;

/// <summary>Makes bruisers invulnerable or immortal for a while, on the server. Neither flag is set by default.</summary>
/// <remarks>Disabling the zone leaves the flags that it has set.</remarks>
public sealed class InvulnerableZone : Component, IActorOnTriggerEvent
{
    /// <summary>Lets a bruiser whose protection has ended get it again.</summary>
    public bool _reapply;

    /// <summary>Seconds of protection, counted down over the bruiser. With 0 or less the protection never ends, not even outside.</summary>
    public float _timer = 5;

    /// <summary>Collider whose bounding box is the zone. A bruiser is inside when its chest is.</summary>
    public Collider? _bounds;

    public bool _gainOnEnter = true, _lossOnLeft = true;
    public bool _invulnerable, _immortal;

    /// <summary>Protects bruisers outside the zone instead.</summary>
    public bool _inverse;

    /// <summary>Seconds after the protection has run out before a bruiser can get it again.</summary>
    public float _coolDown = 1;

    /// <summary>Bruisers that have had protection, each with the running countdown or cooldown.</summary>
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

    /// <summary>Stops a bruiser's countdown or cooldown. A bruiser that is not forgotten never gets protection again.</summary>
    void Release(Actor bruiser, bool forget)
    {
        if (!_activeBruisers.Remove(bruiser, out var routine)) return;
        Stop(routine);
        if (!forget) _activeBruisers[bruiser] = null;
    }
}
