using KZ.Game.Critters;
using static KZ.Game.Critters.BirdActor;

namespace KZ.FSM.Bird;

/// <summary>The base of states in which a bird attacks or carries something. Speed limits are squared.</summary>
public abstract class AngryState(string name, BirdStateID id, BirdFSM machine) : BirdFSMState(name, id, machine)
{
    /// <summary>The random share of a thrust: on a route, and in the last dash.</summary>
    protected const float Steady = 0.25f, Wild = 2;

    /// <summary>The seconds after which the bird gives up on a target that it cannot reach.</summary>
    const float Patience = 20;

    protected float maxAttackVelocity;

    /// <summary>The force with a load, which grows while the bird is stuck, and the value to which it returns.</summary>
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

    public override void FixedUpdateLogicClient() => AnimateFlight(TweetType.Angry);

    /// <summary>Switches gravity off, and lets the beak hurt.</summary>
    protected void PrepareAttack()
    {
        actorRef.ChangePartGravity(false);
        actorRef.SetDamageModifier(InteractableObject.Damage.CritterAttack);
    }

    protected void KeepFlying()
    {
        actorRef.Fly();
        AnimateFace(TweetType.Angry);
    }

    protected void Thrust(Vector3 point, float force, float jitter)
    {
        if (actorRef.body.Live() is { } body) body.Push((body.Towards(point) + Dice.Shared.Direction() * jitter) * force,
            PushKind.Velocity);
    }

    /// <summary>Dashes at a target that is near enough.</summary>
    protected bool TryDash(Body target, float force)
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
