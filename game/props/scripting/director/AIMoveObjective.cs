using Voriz;

namespace KZ.Game.AI;

/// <summary>
/// A step in which the AI walks a bruiser to a random node. The step ends at once without a node, or when the node is destroyed.
/// </summary>
public sealed class AIMoveObjective : AIBehaviourBase
{
    public List<Transform> _aiMoveNodes = [];

    /// <summary>Squared distance between the bruiser's ball and the node that counts as arrival.</summary>
    public float distanceToNodeThreshold = 1;

    /// <summary>Refreshes the camera's target groups when the bruiser is released.</summary>
    public bool _refreshCamera;

    Transform? _targetNode;

    /// <summary>Routine of the latest walk.</summary>
    public Routine? _aiMoveCoroutine { get; private set; }

    public override void ExecuteBehaviour(Actor bruiser)
    {
        bruiser.ControlledBy = Actor.ControlledTypes.AI;
        _targetNode = _aiMoveNodes.Count > 0 ? Dice.Shared.Pick(_aiMoveNodes) : null;
        Begin(bruiser, _targetNode, ReturnControl);
        _aiMoveCoroutine = Run(WalkToNode(bruiser));
        bruiser.bodyHandeler.ResetAgent();
    }

    public void ReturnControl(Actor bruiser, TargetObjective handler)
    {
        HandBack(bruiser, handler, releaseInputs: true);
        if (_refreshCamera) CMTargetGroupHandler.Instance.Live()?.RefreshCrews();
        OnBehaviourComplete.Raise(bruiser);
    }

    IEnumerator<Wait> WalkToNode(Actor bruiser)
    {
        while (bruiser != null && !isComplete)
        {
            isComplete = _targetNode == null
                || Vector3.DistanceSquared(bruiser.bodyHandeler.Ball.Position, _targetNode.Position) < distanceToNodeThreshold;
            if (isComplete) yield break;
            yield return Wait.NextFrame;
        }
    }
}
