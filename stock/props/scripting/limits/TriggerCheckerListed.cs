/*
 * Remembers bruisers passed to Event and answers Trigger by comparing membership with
 * _neededInList; Blocked is the exact opposite.
 */
using KZ.Game.Tool.ActorEvents;
using KZ.Game.Tool.ActorEvents.Triggers;
using Voriz;

namespace KZ.Game.Tool;

/// <summary>Custom limit that admits the bruisers that another trigger has passed on, or all others.</summary>
public sealed class TriggerCheckerListed : Component, ITriggerBase, IActorOnTriggerEvent
{
    public bool _neededInList = true;

    readonly List<Actor> _listed = [];

    public bool Active() => ActiveAndEnabled;
    public bool Blocked(Actor bruiser) => !Trigger(bruiser);
    public bool Trigger(Actor bruiser) => _listed.Contains(bruiser) == _neededInList;
    public void Event(Actor bruiser) => AddToList(bruiser);

    public void AddToList(Actor? bruiser)
    {
        if (bruiser != null) _listed.Add(bruiser);
    }

    /// <summary>
    /// The event belongs to the Actor type, so without the matching removal it would keep a
    /// reference to this component after its destruction.
    /// </summary>
    protected override void OnCreated() => Actor.OnActorDestroyed += Forget;
    protected override void OnDestroyed() => Actor.OnActorDestroyed -= Forget;

    /// <summary>
    /// A bruiser added twice is listed twice, hence RemoveAll.
    /// </summary>
    void Forget(Actor bruiser) => _listed.RemoveAll(one => ReferenceEquals(one, bruiser));
}
