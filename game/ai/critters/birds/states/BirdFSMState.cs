using KZ.Game.Critters;
using static KZ.Game.Critters.BirdActor;

namespace KZ.FSM.Bird;

/// <summary>What all states of a bird stand on.</summary>
public abstract class BirdFSMState(string name, BirdStateID stateID, BirdFSM birdMachine) : BaseState(name, birdMachine)
{
    public readonly BirdFSM birdMachine = birdMachine;
    public readonly BirdStateID stateID = stateID;
    protected readonly BirdActor actorRef = birdMachine.birdActor;

    /// <summary>The bird flies to the last node of its route, or has none left.</summary>
    protected bool AtRoutesEnd => actorRef.nodesIndex >= (actorRef.activeMovementNodes?.Count ?? 0) - 1;

    /// <summary>The node that a bird flies to, or null.</summary>
    public static MovementNode? CurrentNode(BirdActor bird) =>
        bird.activeMovementNodes is { } route && (uint)bird.nodesIndex < route.Count ? route[bird.nodesIndex].Live() : null;

    public BirdStateID GetID() => stateID;

    public override void EnterServer() => birdMachine.currentStateId = stateID;

    public void AddTime() => birdMachine.currTimeInState += Clock.Step;

    /// <summary>How a waking state's step begins. False after a knock-out, which the rest of the step would undo.</summary>
    protected bool Breathes()
    {
        AddTime();
        actorRef.CheckHealth();
        return birdMachine.currentStateId != BirdStateID.Unconscious;
    }

    /// <summary>Gives the state a length between two numbers of seconds.</summary>
    protected void Last(float least, float most) =>
        (birdMachine.currTimeInState, birdMachine.maxTimeInState) = (0, Dice.Shared.Range(least, most));

    protected void Face(TweetType mood)
    {
        actorRef.BlinkCheck();
        actorRef.Tweet(mood);
    }

    /// <summary>A remote client's step in the air.</summary>
    protected void ShowFlight(TweetType mood)
    {
        actorRef.BlinkCheck();
        actorRef.FlapWings();
        actorRef.Tweet(mood);
    }

    protected float DistanceTo(Vector3 point) => actorRef.body != null ? Vector3.Distance(actorRef.body.Position, point) : float.NaN;

    protected bool HasReached(MovementNode? node) => node != null && DistanceTo(node.Transform.Position) < node.radius;

    /// <summary>Heads for the next node, with fresh patience.</summary>
    protected void MoveOn() => (actorRef.nodesIndex, actorRef.TimeSinceLastNode) = (actorRef.nodesIndex + 1, 0);
}
