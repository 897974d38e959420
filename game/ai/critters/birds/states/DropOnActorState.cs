/*
 * Steers the bird to a hover point above the target's waist and throws the toy once the bird is
 * within the drop radius. Each awake step first checks that toy and target exist, and only then
 * moves. Leaving the state breaks the joint, whatever the reason for the change.
 */
namespace KZ.FSM.Bird;

/// <summary>The bird carries a toy to a point above a bruiser's head and throws it down.</summary>
public sealed class DropOnActorState(BirdFSM machine) : AngryState("DropOnActor", BirdStateID.DropOnActor, machine)
{
    /// <summary>The least rise in a step. With less the bird lifts harder.</summary>
    const float LeastRise = 0.02f;

    /// <summary>
    /// Added to upForce while the bird is below the point. Each step that rises less than LeastRise
    /// adds 0.1, so five slow steps give 0.5; only a new entry resets it.
    /// </summary>
    float upForceMod;

    public override void EnterServer()
    {
        base.EnterServer();
        PrepareAttack();
        currentAttackForce = baseAttackForce = actorRef.envAttackForce;
        upForceMod = 0;
    }

    public override void FixedUpdateLogicServer()
    {
        if (!BeginAwakeStep()) return;
        if (actorRef.GrabbedItem == null) actorRef.Change(BirdStateID.Wandering);
        else if (actorRef.targetActor == null && !actorRef.FindDropTarget()) actorRef.Change(BirdStateID.CarryEnvironemnt);
        else Hover();
    }

    public override void ExitServer() => actorRef.BreakJoint();

    void Hover()
    {
        BoostIfStuck();
        if (actorRef.VictimsWaist.Live() is not { } waist || actorRef.body.Live() is not { } body) return;
        var above = waist.Position + Vector3.UnitY * actorRef.environmentDropHeight;
        Thrust(above, currentAttackForce, Steady);
        if (above.Y > body.Position.Y)
        {
            if (body.Position.Y - actorRef.positionatLastUpdate.Y < LeastRise) upForceMod += 0.1f;
            body.Push(Vector3.UnitY * (actorRef.upForce + upForceMod), PushKind.Velocity);
        }
        KeepFlying();
        if (DistanceTo(above) < actorRef.environmentDropRadius) actorRef.ThrowObject();
    }
}
