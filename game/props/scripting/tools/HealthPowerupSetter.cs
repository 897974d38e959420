using KZ.Game.Tool.ActorEvents;
using Voriz;

namespace KZ.Game.Tool;

/// <summary>
/// Responder that makes a bruiser invulnerable or immortal, or undoes it. A "set" field says whether to change a flag, the "give" field its
/// new value.
/// </summary>
public sealed class HealthPowerupSetter : Component, IActorOnTriggerEvent
{
    public bool _setInvulnerable, _giveInvulnerable, _setImmortal, _giveImmortal;

    public void Event(Actor bruiser)
    {
        if (_setInvulnerable) bruiser.statusHandeler.invulnerable = _giveInvulnerable;
        if (_setImmortal) bruiser.statusHandeler.immortal = _giveImmortal;
    }
}
