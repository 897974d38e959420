using KZ.Game.Tool.ActorEvents;
using Voriz;
using Wire;

namespace KZ.Game.Tool;

/// <summary>Responder that launches a bruiser towards a landing place, on the server.</summary>
public sealed class JumpPad : Component, IActorOnTriggerEvent
{
    /// <summary>Control types of the bruisers to launch, as bit flags. A puppet has none and is never launched.</summary>
    public Actor.ControlledTypes _neededMode = (Actor.ControlledTypes)(-1);

    /// <summary>Each "effected" field enables the test of the "needs" field beside it.</summary>
    public bool _immortalEffected, _needsImmortal, _invulnerableEffected, _needsInvulnerable;

    /// <summary>Stored, but not used: the bruiser's state is not tested.</summary>
    public bool _stateEffected;

    public Actor.ActorState _needsState;
    public Transform? _landTarget;

    /// <summary>Push for each metre to the target: x horizontally, y upwards. The height counts as one metre more.</summary>
    public Vector2 _force;

    public PushKind type = PushKind.Impulse;

    public bool CanUse(Actor bruiser) =>
        (!_immortalEffected || bruiser.statusHandeler.immortal == _needsImmortal)
        && (_neededMode & bruiser.ControlledBy) != 0
        && (!_invulnerableEffected || bruiser.statusHandeler.invulnerable == _needsInvulnerable);

    public void Event(Actor bruiser)
    {
        if (!NetworkServer.active || _landTarget == null || !CanUse(bruiser)) return;
        var waist = bruiser.bodyHandeler.Waist;
        var way = _landTarget.Position - waist.Position + Vector3.UnitY;
        waist.PartRigidbody!.Push(way * new Vector3(_force.X, _force.Y, _force.X), type);
    }
}
