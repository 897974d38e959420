/// <summary>A node of the graph along which critters travel.</summary>
public sealed class MovementNode : Component
{
    public enum NodeType { Idle, Movement, Drop }

    public NodeType type = NodeType.Movement;

    /// <summary>The distance within which a critter has arrived.</summary>
    public float radius = 2;

    public bool active = true;

    /// <summary>The nodes that a critter can reach from here in a straight line.</summary>
    public MovementNode[]? adjacentNodes;

    /// <summary>
    /// All nodes that can be reached, and for each of them the previous node on the way there. <see cref="NodeRoutes.Fill"/> fills them in.
    /// </summary>
    public readonly List<MovementNode> NodePathKeys = [], NodePathValues = [];

    /// <summary>For each node that can be reached, the previous node on the shortest route there. Routes are read backwards.</summary>
    public readonly Dictionary<MovementNode, MovementNode> pathWeights = [];

    protected override void OnStarted()
    {
        for (var i = 0; i < Math.Min(NodePathKeys.Count, NodePathValues.Count); i++) pathWeights[NodePathKeys[i]] = NodePathValues[i];
    }
}
