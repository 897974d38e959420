using KZ.Game.Tool.ActorEvents;
using Voriz;

namespace KZ.Game.Tool;

/// <summary>Gives or takes a bruiser's protection. "Set" says whether a flag is touched, "give" what it becomes.</summary>
public sealed class HealthPowerupSetter : Component, IActorOnTriggerEvent
{
    public bool _setInvulnerable, _giveInvulnerable, _setImmortal, _giveImmortal;

    public void Event(Actor bruiser)
    {
        if (_setInvulnerable) bruiser.statusHandeler.invulnerable = _giveInvulnerable;
        if (_setImmortal) bruiser.statusHandeler.immortal = _giveImmortal;
    }
}
