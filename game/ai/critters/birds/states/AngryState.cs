using KZ.Game.Critters;
using static KZ.Game.Critters.BirdActor;

namespace KZ.FSM.Bird;

/// <summary>A state in which a bird goes for something, or has it. Speed limits are squared.</summary>
public abstract class AngryState(string name, BirdStateID id, BirdFSM machine) : BirdFSMState(name, id, machine)
{
    /// <summary>How much of a thrust is chance: on a route, and in the last dash.</summary>
    protected const float Steady = 0.25f, Wild = 2;

    /// <summary>Seconds after which it gives up what it can see and cannot get at.</summary>
    const float Patience = 20;

    protected float maxAttackVelocity;

    /// <summary>The force under a load, which grows while the bird is stuck, and what it goes back to.</summary>
    protected float currentAttackForce, baseAttackForce;

    double began;

    protected bool HasLostPatience => Clock.Now - began > Patience;

    protected float SquaredSpeed => actorRef.body != null ? actorRef.body.Velocity.LengthSquared() : float.NaN;

    public override void EnterServer()
    {
        base.EnterServer();
        birdMachine.currTimeInState = 0;
        began = Clock.Now;
    }

    public override void FixedUpdateLogicClient() => ShowFlight(TweetType.Angry);

    /// <summary>Takes to the air, with a beak that hurts.</summary>
    protected void Arm()
    {
        actorRef.ChangePartGravity(false);
        actorRef.SetDamageModifier(InteractableObject.Damage.CritterAttack);
    }

    protected void KeepFlying()
    {
        actorRef.Fly();
        Face(TweetType.Angry);
    }

    protected void Thrust(Vector3 point, float force, float jitter)
    {
        if (actorRef.body.Live() is { } body) body.Push((body.Towards(point) + Dice.Shared.Direction() * jitter) * force,
            PushKind.Velocity);
    }

    /// <summary>Dashes at the target if that is near enough.</summary>
    protected bool Dashes(Body target, float force)
    {
        if (!(DistanceTo(target.Position) <= actorRef.directFlightDistance)) return false;
        Thrust(target.Position, force, Wild);
        return true;
    }

    protected void ThrustAlongRoute(float force)
    {
        if (CurrentNode(actorRef).Live() is { } node) Thrust(node.Transform.Position, force, Steady);
    }

    protected void BoostIfStuck() => currentAttackForce =
        DistanceTo(actorRef.positionatLastUpdate) < actorRef.distanceForceIncreaseThreshold ? currentAttackForce + 0.1f : baseAttackForce;
}
