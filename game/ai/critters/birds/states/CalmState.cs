using static KZ.Game.Critters.BirdActor;

namespace KZ.FSM.Bird;

/// <summary>The base of states in which a bird is calm. Once a second it may turn angry.</summary>
public abstract class CalmState(string name, BirdStateID id, BirdFSM machine) : BirdFSMState(name, id, machine)
{
    readonly RayHit[] below = new RayHit[8];

    public override void FixedUpdateLogicClient() => AnimateFace(TweetType.Idle);

    /// <summary>Counts the time until the next decision to attack.</summary>
    protected void UpdateAnger()
    {
        if ((actorRef.CheckForAgressionTimer += Clock.Step) <= 1) return;
        actorRef.CheckToGoAggressive();
        actorRef.CheckForAgressionTimer = 0;
    }

    /// <summary>Changes to the next calm state: the flight to a perch, or wandering.</summary>
    protected void ChooseNext()
    {
        if (actorRef._BirdManager.Live() is { } manager)
            actorRef.Change(Dice.Shared.Range(0, 100f) <= manager.IdleToWanderValue ? BirdStateID.Idle : BirdStateID.Wandering);
    }

    /// <summary>Whether anything but the bird itself lies within a distance below it.</summary>
    protected bool HasGround(float within)
    {
        if (actorRef.body == null) return false;
        foreach (var hit in below.AsSpan(0, Physics.RayAll(actorRef.body.Position, -Vector3.UnitY, below, within)))
            if (!hit.Collider.Transform.IsBelow(actorRef.Transform)) return true;
        return false;
    }
}
