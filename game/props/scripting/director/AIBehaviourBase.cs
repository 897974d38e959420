using Voriz;

namespace KZ.Game.AI;

/// <summary>Base of the steps in the queue of a <see cref="BruiserDirector"/>.</summary>
public class AIBehaviourBase : Component
{
    public int _targetObjectivePoolStartSize = 2;

    /// <summary>Raised when the step has ended for a bruiser and released it.</summary>
    public readonly Bindable<Actor> OnBehaviourComplete = new();

    readonly List<TargetObjective> _targetPool = [];

    /// <summary>Set to end the step for all bruisers in it.</summary>
    public bool isComplete { get; protected set; }

    public virtual void ExecuteBehaviour(Actor bruiser) { }

    /// <summary>An idle handler from the pool, or a new one.</summary>
    public TargetObjective GetObjectiveHandler() =>
        _targetPool.Find(static handler => !handler.ActiveRunning).Live() is { } free ? free : AddHandler();

    protected override void OnCreated()
    {
        for (var i = 0; i < _targetObjectivePoolStartSize; i++) AddHandler();
    }

    /// <summary>Starts the step for a bruiser, whose movement target becomes the goal instead of an enemy.</summary>
    protected void Begin(Actor bruiser, Transform? goal, Action<Actor, TargetObjective> onComplete)
    {
        isComplete = false;
        var handler = GetObjectiveHandler();
        handler.Initialize(bruiser);
        bruiser.targetingHandeler.TargetOverride = goal;
        handler.SetObjective(this, onComplete);
    }

    /// <summary>Returns control of a bruiser to its player or its AI, if the bruiser is in this step.</summary>
    protected void HandBack(Actor bruiser, TargetObjective handler, bool releaseInputs)
    {
        if (!_targetPool.Exists(one => one.Targeted(bruiser))) return;
        handler.Initialize(null);
        bruiser.targetingHandeler.TargetOverride = null;
        if (releaseInputs) bruiser.inputHandler.Live()?.FlushCurrentInputs();
        bruiser.ControlledBy = bruiser.IsAI ? Actor.ControlledTypes.AI : Actor.ControlledTypes.Human;
    }

    TargetObjective AddHandler()
    {
        _targetPool.Add(GameObject.Add<TargetObjective>());
        return _targetPool[^1];
    }
}
