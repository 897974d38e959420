using KZ.Networking.Utils;
using Voriz;

namespace KZ.Game.Objective;

/// <summary>Objective part that is done by a bruiser whose chest enters the trigger on this object.</summary>
public class ObjectivePartTrigger : ObjectivePart
{
    /// <summary>Ignores dead bruisers.</summary>
    public bool _careForAlive = true;

    /// <summary>Seconds before the same bruiser counts again.</summary>
    public float _retriggerCooldown = 1;

    protected readonly List<Actor> _cooldowns = [];

    protected bool Listening => OnAchieved is not null && Enabled;

    /// <summary>Called for a collider that has entered the trigger, or another trigger that stands in for it.</summary>
    public void Enter(Collider other)
    {
        if (!Listening || other.BruiserBy(BodyEnum.Chest).Live() is not { } bruiser) return;
        if (_careForAlive && bruiser.actorState == Actor.ActorState.Dead) return;
        if (!StartCooldown(_cooldowns, bruiser, _retriggerCooldown)) return;
        if (OnActorEntered(bruiser)) CompleteInTurn(KZNetUtils.GetBruiserForActor(bruiser));
    }

    /// <summary>Whether entering completes the part.</summary>
    protected virtual bool OnActorEntered(Actor bruiser) => true;

    protected override void OnTriggerEntered(Collider other) => Enter(other);
}
