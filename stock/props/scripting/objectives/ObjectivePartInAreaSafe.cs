using KZ.Networking.Utils;
using Voriz;

namespace KZ.Game.Objective;

/// <summary>Objective part that is done while a bruiser is in an area in a safe state.</summary>
public sealed class ObjectivePartInAreaSafe : ObjectivePartInArea
{
    /// <summary>Safe states, and states that are never safe, as bit flags.</summary>
    public Actor.ActorState _neededState = Actor.ActorState.Stand,
        _notStates = Actor.ActorState.Dead | Actor.ActorState.Unconscious | Actor.ActorState.Fall;

    readonly HashSet<Actor> _awarded = [];

    protected override bool OnActorEntered(Actor bruiser)
    {
        base.OnActorEntered(bruiser);
        return IsSafe(bruiser) && _awarded.Add(bruiser);
    }

    protected override bool OnActorExited(Actor bruiser) => _awarded.Remove(bruiser);

    protected override void OnFrame()
    {
        if (!Listening) return;
        for (var i = 0; i < _inArea.Count; i++)
        {
            var bruiser = _inArea[i];
            var safe = IsSafe(bruiser);
            if (safe && _awarded.Add(bruiser)) OnComplete(KZNetUtils.GetBruiserForActor(bruiser));
            else if (!safe && _awarded.Remove(bruiser)) OnRetract(KZNetUtils.GetBruiserForActor(bruiser));
        }
    }

    bool IsSafe(Actor bruiser) => (bruiser.actorState & _neededState) != 0 && (bruiser.actorState & _notStates) == 0;
}
