/// <summary>A decorative fish that swims from one waypoint to the next, nose first and upright.</summary>
public sealed class Aquarium_MoveToNode : Decoration
{
    public Transform[] nodes = [];
    public float moveSpeed, forwardAlignmentStrength, verticalAlignmentStrength;

    /// <summary>Greatest random offset of the goal from a waypoint, and the distance from the goal that counts as arrival.</summary>
    public float maxNodeOffset, targetNodeDistace = 0.25f;

    /// <summary>Visits the waypoints in random order.</summary>
    public bool randomiseNodes;

    public Transform? thisTransform;
    public Body? thisRigidbody;
    public int currentNode;
    public Vector3 nodeOffset;

    Vector3 Goal => nodes[currentNode].Position + nodeOffset;

    protected override void OnStarted() => HeadFor(Dice.Range(0, nodes.Length));

    protected override void OnStep()
    {
        if (nodes.Length == 0 || thisRigidbody == null || thisTransform == null) return;
        var place = thisRigidbody.Position;
        if (Vector3.Distance(place, Goal) <= targetNodeDistace)
            HeadFor(randomiseNodes ? Dice.Range(0, nodes.Length) : (currentNode + 1) % nodes.Length);
        var way = Goal - place;
        thisRigidbody.Push(way * moveSpeed);
        thisRigidbody.Twist(2 * (Vector3.Cross(thisTransform.Forward, way) * forwardAlignmentStrength
            + Vector3.Cross(thisTransform.Up, Vector3.UnitY) * verticalAlignmentStrength));
    }

    void HeadFor(int node) => (currentNode, nodeOffset) = (node, Dice.InSphere() * maxNodeOffset);
}
