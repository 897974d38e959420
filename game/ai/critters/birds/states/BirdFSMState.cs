using KZ.Game.Critters;
using static KZ.Game.Critters.BirdActor;

namespace KZ.FSM.Bird;

/// <summary>The base of all states of a bird.</summary>
public abstract class BirdFSMState(string name, BirdStateID stateID, BirdFSM birdMachine) : BaseState(name, birdMachine)
{
    public readonly BirdFSM birdMachine = birdMachine;
    public readonly BirdStateID stateID = stateID;
    protected readonly BirdActor actorRef = birdMachine.birdActor;

    /// <summary>Whether the bird flies to the last node of its route, or has no route.</summary>
    protected bool AtRoutesEnd => actorRef.nodesIndex >= (actorRef.activeMovementNodes?.Count ?? 0) - 1;

    /// <summary>The node to which a bird flies, or null.</summary>
    public static MovementNode? CurrentNode(BirdActor bird) =>
        bird.activeMovementNodes is { } route && (uint)bird.nodesIndex < route.Count ? route[bird.nodesIndex].Live() : null;

    public BirdStateID GetID() => stateID;

    public override void EnterServer() => birdMachine.currentStateId = stateID;

    public void AddTime() => birdMachine.currTimeInState += Clock.Step;

    /// <summary>
    /// Begins the step of a state in which the bird is awake. False after a knock-out, which the rest of the step would undo.
    /// </summary>
    protected bool BeginAwakeStep()
    {
        AddTime();
        actorRef.CheckHealth();
        return birdMachine.currentStateId != BirdStateID.Unconscious;
    }

    /// <summary>Sets the duration of the state, at random between two values in seconds.</summary>
    protected void SetDuration(float least, float most) =>
        (birdMachine.currTimeInState, birdMachine.maxTimeInState) = (0, Dice.Shared.Range(least, most));

    protected void AnimateFace(TweetType mood)
    {
        actorRef.BlinkCheck();
        actorRef.Tweet(mood);
    }

    /// <summary>Animates a flying bird on a remote client.</summary>
    protected void AnimateFlight(TweetType mood)
    {
        actorRef.BlinkCheck();
        actorRef.FlapWings();
        actorRef.Tweet(mood);
    }

    protected float DistanceTo(Vector3 point) => actorRef.body != null ? Vector3.Distance(actorRef.body.Position, point) : float.NaN;

    protected bool HasReached(MovementNode? node) => node != null && DistanceTo(node.Transform.Position) < node.radius;

    /// <summary>Heads for the next node, and restarts its time limit.</summary>
    protected void GoToNextNode() => (actorRef.nodesIndex, actorRef.TimeSinceLastNode) = (actorRef.nodesIndex + 1, 0);
}
