using static KZ.Game.Critters.BirdActor;

namespace KZ.FSM.Bird;

/// <summary>A state in which a bird is awake and not yet cross: once a second it may become so.</summary>
public abstract class CalmState(string name, BirdStateID id, BirdFSM machine) : BirdFSMState(name, id, machine)
{
    readonly RayHit[] below = new RayHit[8];

    public override void FixedUpdateLogicClient() => Face(TweetType.Idle);

    /// <summary>One step towards the next roll for its temper.</summary>
    protected void Brood()
    {
        if ((actorRef.CheckForAgressionTimer += Clock.Step) <= 1) return;
        actorRef.CheckToGoAggressive();
        actorRef.CheckForAgressionTimer = 0;
    }

    /// <summary>Its time is over: it looks for a perch, or wanders on.</summary>
    protected void ChooseNext()
    {
        if (actorRef._BirdManager.Live() is { } manager)
            actorRef.Change(Dice.Shared.Range(0, 100f) <= manager.IdleToWanderValue ? BirdStateID.Idle : BirdStateID.Wandering);
    }

    /// <summary>Whether anything but the bird itself lies so near below it.</summary>
    protected bool HasGround(float within)
    {
        if (actorRef.body == null) return false;
        foreach (var hit in below.AsSpan(0, Physics.RayAll(actorRef.body.Position, -Vector3.UnitY, below, within)))
            if (!hit.Collider.Transform.IsBelow(actorRef.Transform)) return true;
        return false;
    }
}
