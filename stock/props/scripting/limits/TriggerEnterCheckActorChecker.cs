using KZ.Game.Tool.ActorEvents.Triggers;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Utils;
using Voriz;

namespace KZ.Game.Tool;

/// <summary>Custom limit by properties of the bruiser. Each "need" field enables the test of the "needed" field beside it.</summary>
public sealed class TriggerEnterCheckActorChecker : Component, ITriggerBase
{
    /// <summary>"Null" means a bruiser without a network record, such as the corpse of a player who has respawned.</summary>
    public bool _needNetBruiser, _neededNetBruiserNull;

    public bool _needAlive, _neededAlive;
    public bool _needController;
    public Actor.ControlledTypes _neededController = Actor.ControlledTypes.Human;
    public bool _needCrew;
    public int _neededCrewID = 1;

    public bool Active() => ActiveAndEnabled;
    public bool Blocked(Actor bruiser) => !Trigger(bruiser);

    public bool Trigger(Actor bruiser)
    {
        if (_needController && bruiser.ControlledBy != _neededController) return false;
        if (_needCrew && bruiser.crewID != _neededCrewID) return false;
        if (!_needNetBruiser && !_needAlive) return true;
        if (RecordOf(bruiser) is not { } record) return _needNetBruiser && _neededNetBruiserNull && !(_needAlive && _neededAlive);

        var replaced = record.Instance != bruiser.GameObject;
        return (!_needNetBruiser || replaced == _neededNetBruiserNull) && (!_needAlive || record.Alive == _neededAlive);
    }

    static NetBruiser? RecordOf(Actor bruiser) => bruiser.playerControllerId == -1
        ? KZNetUtils.GetAI(bruiser.controllerID)
        : NetUtils.GetPlayer<NetBruiser>(bruiser.playerControllerId, bruiser.connectionToClient?.connectionId ?? -1);
}
