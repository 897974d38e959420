using Voriz;

namespace KZ.Game.Tool.ActorEvents;

/// <summary>A responder that counts down for each bruiser it is given, and fires when the time is up.</summary>
public sealed class OnTriggerTimedEvent : OnActorEventBase, IActorOnTriggerEvent
{
    /// <summary>In seconds. With 0 or less it never fires.</summary>
    public float _timer = 5;

    /// <summary>The seconds are shown over the bruiser while less than this is left.</summary>
    public float _showIfUnder;

    readonly Dictionary<Actor, Routine?> _activeBruisers = [];

    public void Event(Actor bruiser) => StartTimer(bruiser);

    /// <summary>Does nothing for one who is being counted down already, or whom the limit would refuse.</summary>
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
