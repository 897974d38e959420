using KZ.FSM.Bird;
using Voriz;
using static KZ.Game.Critters.CritterEscalationManager;

namespace KZ.Game.Critters;

// The choice of the gull's targets and routes.
partial class BirdActor
{
    /// <summary>The target, the body of it to fly to, and its bruiser if it is one.</summary>
    public GameObject? critterTarget;
    public Body? targetPart;
    public Actor? targetActor;

    /// <summary>The route, which is null until the gull is set up, and the index of the node that it flies to.</summary>
    public List<MovementNode>? activeMovementNodes;
    public int nodesIndex;

    public MovementNode? idleNode, dropNode;
    public float TimeSinceLastNode, CheckForAgressionTimer;

    /// <summary>Decides by the gull's anger, and by chance, whether it attacks a toy or a bruiser.</summary>
    public void CheckToGoAggressive()
    {
        var calm = Dice.Shared.Range(0, 100f);
        if (_BirdManager == null || LocalAnger + _BirdManager.BirdCollectiveAnger < calm) return;
        critterTarget = null;
        if (Dice.Shared.Range(0, 100f) <= _BirdManager.BirdAttackEnvironmentChance && FindTargetEnvironment())
            Change(BirdStateID.AttackEnvironment);
        else if (Dice.Shared.Range(0, 100f) <= _BirdManager.BirdAttackPlayerChance && FindTargetActor())
            Change(BirdStateID.AttackActor);
    }

    public bool FindTargetEnvironment()
    {
        if (Search(actors: false) is not { } record) return false;
        SetTarget(record);
        return true;
    }

    public bool FindTargetActor()
    {
        if (Search(actors: true) is not { } record) return false;
        SetTarget(record.actor);
        return true;
    }

    /// <summary>Chooses a bruiser as the target for the gull's load.</summary>
    public bool FindDropTarget()
    {
        if (Search(actors: true) is not { } record) return false;
        targetActor = record.actor;
        return true;
    }

    public void SetTarget(InteractableObjectData record)
    {
        critterTarget = record.gameObject;
        targetActor = null;
        targetPart = record.cachedRigidbody;
        StartAttack(critterTarget != null ? BirdStateID.AttackEnvironment : BirdStateID.Idle);
    }

    public void SetTarget(Actor? bruiser)
    {
        if (bruiser == null) return;
        (critterTarget, targetActor) = (bruiser.GameObject, bruiser);
        if (WaistOf(bruiser) is not { } waist) return;
        targetPart = waist.PartRigidbody;
        StartAttack(BirdStateID.AttackActor);
    }

    public void StopAttackingTarget()
    {
        if (_BirdManager == null) return;
        _BirdManager.StopAttackingTarget(critterTarget);
        critterTarget = null;
    }

    /// <summary>Plans a new route.</summary>
    public void RouteCheck(RouteType routeType)
    {
        TimeSinceLastNode = 0;
        if (_BirdManager.Live() is not { } manager || body == null) return;
        switch (routeType)
        {
            case RouteType.Idle when activeMovementNodes is not null && manager.idleNodes is { Length: > 0 }:
                activeMovementNodes.Clear();
                RouteTo(idleNode = manager.RequestNode(RouteType.Idle), manager, body.Position);
                break;
            case RouteType.Wander when activeMovementNodes is not null && manager.movementNodes is { Length: > 0 }:
                activeMovementNodes.Clear();
                if (manager.RequestNode(RouteType.Wander).Live() is { } end) Follow(manager, body.Position, manager.OnGraph(end));
                break;
            case RouteType.Attacking when critterTarget == null:
                Change(BirdStateID.Idle);
                break;
            case RouteType.Attacking when targetPart != null:
                Follow(manager, body.Position, manager.RequestClosestMovementNode(targetPart.Position));
                break;
            case RouteType.Carrying:
                RouteTo(dropNode = manager.GetAttackTargetNode(body.Position, GrabbedItem, kill: true), manager, body.Position);
                break;
        }
    }

    /// <summary>Plans routes to random perches until one differs from the last, or the attempts are used up.</summary>
    public void NewIdleSpotRouteCheck(MovementNode? lastIdleNode, int currentChecks, int maxChecks)
    {
        do RouteCheck(RouteType.Idle);
        while (idleNode == lastIdleNode && currentChecks++ <= maxChecks);
    }

    static BodyPart? WaistOf(Actor? bruiser) => bruiser.Live()?.bodyHandeler.Live()?.Waist is { Found: true } waist ? waist : null;

    InteractableObjectData? Search(bool actors) =>
        _BirdManager != null && _BirdManager.FindTarget(body, _BirdManager.BirdCollectiveSearchDistance, actors,
            out var found) ? found : null;

    void StartAttack(BirdStateID state)
    {
        Change(state);
        if (_BirdManager != null) _BirdManager.RegisterCritterTarget(critterTarget);
    }

    /// <summary>Follows a route that ends at the node itself, even when that is a perch or a drop node off the graph.</summary>
    void RouteTo(MovementNode? node, CritterEscalationManager manager, Vector3 from)
    {
        if (node != null) Follow(manager, from, manager.OnGraph(node)).Add(node);
    }

    // The list is reused, because an attacking gull plans in every step.
    List<MovementNode> Follow(CritterEscalationManager manager, Vector3 from, MovementNode? end)
    {
        nodesIndex = 0;
        return activeMovementNodes = BirdRouteNodeToNode(manager.RequestClosestMovementNode(from), end, activeMovementNodes);
    }
}
