using Voriz;

namespace KZ.Game.AI;

/// <summary>Has the computer walk a bruiser to one of some nodes. Without a node, or when that is lost, the step ends.</summary>
public sealed class AIMoveObjective : AIBehaviourBase
{
    public List<Transform> _aiMoveNodes = [];

    /// <summary>The square of the distance at which the bruiser's ball has arrived.</summary>
    public float distanceToNodeThreshold = 1;

    /// <summary>Refills the camera's groups when the bruiser is handed back.</summary>
    public bool _refreshCamera;

    Transform? _targetNode;

    /// <summary>The latest walk.</summary>
    public Routine? _aiMoveCoroutine { get; private set; }

    public override void ExecuteBehaviour(Actor bruiser)
    {
        bruiser.ControlledBy = Actor.ControlledTypes.AI;
        _targetNode = _aiMoveNodes.Count > 0 ? Dice.Shared.Pick(_aiMoveNodes) : null;
        Begin(bruiser, _targetNode, ReturnControl);
        _aiMoveCoroutine = Run(Reach(bruiser));
        bruiser.bodyHandeler.ResetAgent();
    }

    public void ReturnControl(Actor bruiser, TargetObjective handler)
    {
        HandBack(bruiser, handler, releaseInputs: true);
        if (_refreshCamera) CMTargetGroupHandler.Instance.Live()?.RefreshCrews();
        OnBehaviourComplete.Raise(bruiser);
    }

    IEnumerator<Wait> Reach(Actor bruiser)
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
