using Voriz;

namespace KZ.Game.Tool.ActorEvents;

/// <summary>Responder that starts a countdown for each bruiser, and fires as a trigger when the time is up.</summary>
public sealed class OnTriggerTimedEvent : OnActorEventBase, IActorOnTriggerEvent
{
    /// <summary>Length of the countdown in seconds. With 0 or less the trigger never fires.</summary>
    public float _timer = 5;

    /// <summary>Shows the countdown over the bruiser while fewer seconds than this are left.</summary>
    public float _showIfUnder;

    readonly Dictionary<Actor, Routine?> _activeBruisers = [];

    public void Event(Actor bruiser) => StartTimer(bruiser);

    /// <summary>Starts a countdown, unless one is running for the bruiser or the limit would refuse it.</summary>
    public void StartTimer(Actor bruiser)
    {
        if (!Enabled || _activeBruisers.ContainsKey(bruiser) || ActiveTrigger.Blocked(bruiser)) return;
        _activeBruisers[bruiser] = _timer > 0 ? Run(CountDown(bruiser)) : null;
    }

    /// <summary>Ends a bruiser's countdown, with or without firing.</summary>
    public void EndTimer(Actor bruiser, bool trigger)
    {
        if (_activeBruisers.GetValueOrDefault(bruiser) is not { } countdown) return;
        countdown.Stop();
        _activeBruisers.Remove(bruiser);
        if (trigger) Trigger(bruiser);
    }

    IEnumerator<Wait> CountDown(Actor bruiser)
    {
        yield return Wait.For(OverheadCountdown.Count(bruiser, _timer, _showIfUnder));
        EndTimer(bruiser, trigger: bruiser != null);
    }
}
