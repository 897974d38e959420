using KZ.Networking.Utils;
using Voriz;

namespace KZ.Game.Objective;

/// <summary>Objective part that is done by entering an area, and undone by leaving it.</summary>
public class ObjectivePartInArea : ObjectivePartTrigger
{
    protected readonly List<Actor> _inArea = [];

    /// <summary>
    /// Called for a collider that has left the trigger, or another trigger that stands in for it. Destroyed bruisers leave too.
    /// </summary>
    public void Exit(Collider other)
    {
        var bruiser = other.BruiserBy(BodyEnum.Chest);
        if (!Listening || ReferenceEquals(bruiser, null)) return;
        _inArea.Remove(bruiser);
        _cooldowns.Remove(bruiser);
        if (OnActorExited(bruiser)) OnRetract(KZNetUtils.GetBruiserForActor(bruiser));
    }

    protected override bool OnActorEntered(Actor bruiser)
    {
        _inArea.Add(bruiser);
        return true;
    }

    /// <summary>Whether leaving undoes the part.</summary>
    protected virtual bool OnActorExited(Actor bruiser) => true;

    protected override void OnTriggerExited(Collider other) => Exit(other);
}
