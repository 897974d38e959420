/*
 * Steers a bird at a toy in fixed steps on the server, by a dash when the toy is near and along
 * the route otherwise. A node that takes too long ends the attack here, whereas a bird after a
 * bruiser skips to the next node.
 */
using static KZ.Game.Critters.BirdActor;
using static KZ.Game.Critters.CritterEscalationManager;

namespace KZ.FSM.Bird;

/// <summary>The bird flies at a toy until it touches something that it can grab.</summary>
public sealed class AttackingEnvironmentState(BirdFSM machine) : AngryState("AttackingEnvironment", BirdStateID.AttackEnvironment, machine)
{
    float attackForce;

    public override void EnterServer()
    {
        base.EnterServer();
        PrepareAttack();
        (maxAttackVelocity, attackForce) = (actorRef.maxEnvAttackVelocity, actorRef.envAttackForce);
    }

    public override void FixedUpdateLogicServer()
    {
        if (!BeginAwakeStep()) return;
        KeepFlying();
        if (actorRef.critterTarget == null)
        {
            actorRef.FindTargetEnvironment();
            actorRef.TimeSinceLastNode = 0;
        }
        if (actorRef.TimeSinceLastNode > ROUTE_RECALC_TIME || HasLostPatience)
        {
            actorRef.Change(BirdStateID.Wandering);
            return;
        }
        if (AtRoutesEnd) actorRef.RouteCheck(RouteType.Attacking);
        // TryDash pushes the bird as part of this condition, so a dash replaces the push along the
        // route.
        if (actorRef.targetPart == null || !(SquaredSpeed < maxAttackVelocity) || TryDash(actorRef.targetPart, attackForce)) return;
        // The index stops at the last node, 2 of 3 nodes, which stays the goal even once reached.
        if (HasReached(CurrentNode(actorRef)) && !AtRoutesEnd) actorRef.nodesIndex++;
        ThrustAlongRoute(attackForce);
    }
}
