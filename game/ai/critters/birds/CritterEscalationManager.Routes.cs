namespace KZ.Game.Critters;

// The nodes of the stage, and the routes between them.
partial class CritterEscalationManager
{
    public enum RouteType { Idle, Wander, Attacking, Carrying, Killing }

    const int LongestRoute = 1024;

    /// <summary>The nodes at which birds fly, perch, and drop things.</summary>
    public MovementNode?[]? movementNodes, idleNodes, dropNodes;

    /// <summary>The node nearest to a position. A missing entry ends the list, and of equally near nodes the first counts.</summary>
    public static MovementNode? ClosestNode(MovementNode?[]? nodes, Vector3 position) =>
        Nearest(nodes, position, float.PositiveInfinity, onlyActive: false);

    /// <summary>
    /// The route between two flight nodes, including both. A route that cannot be traced back completely keeps its last part.
    /// </summary>
    /// <param name="into">A list to reuse.</param>
    public static List<MovementNode> BirdRouteNodeToNode(MovementNode? start, MovementNode? end, List<MovementNode>? into = null)
    {
        var route = into ?? [];
        route.Clear();
        if (start == null) return route;
        for (var node = end; route.Count < LongestRoute;)
        {
            if (node == null)
            {
                route.Clear();
                break;
            }
            route.Insert(0, node);
            if (node == start || !start.pathWeights.TryGetValue(node, out node)) break;
        }
        return route;
    }

    /// <summary>A random node of the kind at which such a route ends.</summary>
    public MovementNode? RequestNode(RouteType routeType) => routeType switch
    {
        RouteType.Wander or RouteType.Attacking or RouteType.Carrying => movementNodes,
        RouteType.Killing => dropNodes,
        _ => idleNodes,
    } is { Length: > 0 } nodes ? Dice.Shared.Pick(nodes) : null;

    public MovementNode? RequestClosestNodeOfType(RouteType routeType, Vector3 position) =>
        ClosestNode(routeType switch { RouteType.Killing => dropNodes, RouteType.Idle => idleNodes, _ => movementNodes }, position);

    public MovementNode? RequestClosestMovementNode(Vector3 position) => ClosestNode(movementNodes, position);

    public List<MovementNode> BirdRouteToTarget(Vector3 start, Vector3 target) =>
        BirdRouteToTarget(RequestClosestMovementNode(start), target);

    public List<MovementNode> BirdRouteToTarget(MovementNode? start, Vector3 target) =>
        BirdRouteNodeToNode(start, RequestClosestMovementNode(target));

    public List<MovementNode>? BirdRouteToTarget(Vector3 start, MovementNode? target) =>
        BirdRouteToTarget(RequestClosestMovementNode(start), target);

    public List<MovementNode>? BirdRouteToTarget(MovementNode? start, MovementNode? target) =>
        target == null ? null : BirdRouteNodeToNode(start, OnGraph(target));

    /// <summary>
    /// A route without the precomputed tables: it goes on to the best neighbour for as long as that is nearer to the target.
    /// </summary>
    public List<MovementNode> BirdRouteToTargetRecursive(Vector3 start, Vector3 target)
    {
        var route = new List<MovementNode>();
        var best = float.PositiveInfinity;
        for (var node = Nearest(movementNodes, start, best, onlyActive: true); node != null;)
        {
            route.Add(node);
            if (node.adjacentNodes is not { } neighbours || Array.Exists(neighbours, static next => next == null)) break;
            node = Nearest(neighbours, target, best, onlyActive: false);
            if (node != null) best = Vector3.Distance(node.Transform.Position, target);
        }
        return route;
    }

    /// <summary>The node itself if birds fly through it, else the nearest such node.</summary>
    internal MovementNode? OnGraph(MovementNode node) =>
        node.type == MovementNode.NodeType.Movement ? node : RequestClosestMovementNode(node.Transform.Position);

    static MovementNode? Nearest(MovementNode?[]? nodes, Vector3 position, float within, bool onlyActive)
    {
        MovementNode? nearest = null;
        foreach (var node in nodes ?? [])
        {
            if (node == null) break;
            var distance = Vector3.Distance(node.Transform.Position, position);
            if (distance < within && (node.active || !onlyActive)) (nearest, within) = (node, distance);
        }
        return nearest;
    }
}
