/*
 * Steers a bird at a bruiser in fixed steps on the server. A step finds a target if there is none,
 * and ends the attack in favour of wandering if the time for it or for the last node is up.
 * Otherwise it pushes the bird straight at a near target, or else towards the current node of its
 * route.
 */
using static KZ.Game.Critters.BirdActor;
using static KZ.Game.Critters.CritterEscalationManager;

namespace KZ.FSM.Bird;

/// <summary>The bird flies at a bruiser's waist until it touches something that it can grab.</summary>
public sealed class AttackingActorState(BirdFSM machine) : AngryState("AttackingActor", BirdStateID.AttackActor, machine)
{
    /// <summary>The seconds without progress after which the bird gives up.</summary>
    const float REFRESH_THRESHOLD = 3;

    float attackForce, stuckResetTimer;

    public override void EnterServer()
    {
        base.EnterServer();
        PrepareAttack();
        (maxAttackVelocity, attackForce) = (actorRef.maxActorAttackVelocity, actorRef.actorAttackForce);
    }

    public override void FixedUpdateLogicServer()
    {
        if (!BeginAwakeStep()) return;
        KeepFlying();
        if (actorRef.critterTarget == null)
        {
            actorRef.FindTargetActor();
            actorRef.TimeSinceLastNode = 0;
        }
        if (actorRef.TimeSinceLastNode > ROUTE_RECALC_TIME)
        {
            if (AtRoutesEnd)
            {
                actorRef.Change(BirdStateID.Wandering);
                return;
            }
            GoToNextNode();
        }
        if (HasLostPatience)
        {
            actorRef.Change(BirdStateID.Wandering);
            return;
        }
        if (AtRoutesEnd) actorRef.RouteCheck(RouteType.Attacking);
        // A missing body makes the speed NaN, and the negated comparison then ends the step too.
        // The limit is squared: 25 allows pushes below a speed of 5.
        if (actorRef.targetPart == null || !(SquaredSpeed < maxAttackVelocity)) return;

        stuckResetTimer = SquaredSpeed < 1 ? stuckResetTimer + Clock.Step : 0;
        if (stuckResetTimer > REFRESH_THRESHOLD) actorRef.Change(BirdStateID.Wandering);
        else if (!TryDash(actorRef.targetPart, attackForce)) Approach();
    }

    void Approach()
    {
        // With 3 nodes and index 1, reaching the node makes the index 2, and the push below
        // already aims at the last node.
        if (HasReached(CurrentNode(actorRef)))
        {
            if (AtRoutesEnd) actorRef.Change(BirdStateID.Wandering);
            else actorRef.nodesIndex++;
        }
        ThrustAlongRoute(attackForce);
    }
}
