/// <summary>A node of the graph along which a stage's critters travel.</summary>
public sealed class MovementNode : Component
{
    public enum NodeType { Idle, Movement, Drop }

    public NodeType type = NodeType.Movement;

    /// <summary>Who comes this near has arrived.</summary>
    public float radius = 2;

    public bool active = true;

    /// <summary>The nodes that can be reached from here in a straight line.</summary>
    public MovementNode[]? adjacentNodes;

    /// <summary>Every node that can be reached, and for each the one before it on the way there; see <see cref="NodeRoutes.Fill"/>.</summary>
    public readonly List<MovementNode> NodePathKeys = [], NodePathValues = [];

    /// <summary>From a destination to the node before it on the shortest route from here: routes are read backwards.</summary>
    public readonly Dictionary<MovementNode, MovementNode> pathWeights = [];

    protected override void OnStarted()
    {
        for (var i = 0; i < Math.Min(NodePathKeys.Count, NodePathValues.Count); i++) pathWeights[NodePathKeys[i]] = NodePathValues[i];
    }
}
