using Voriz;

namespace KZ.Game.AI;

/// <summary>A step in the queue of a <see cref="BruiserDirector"/>.</summary>
public class AIBehaviourBase : Component
{
    public int _targetObjectivePoolStartSize = 2;

    /// <summary>The step has ended for a bruiser, who has been handed back.</summary>
    public readonly Bindable<Actor> OnBehaviourComplete = new();

    readonly List<TargetObjective> _targetPool = [];

    /// <summary>Ends the step for all who are under it.</summary>
    public bool isComplete { get; protected set; }

    public virtual void ExecuteBehaviour(Actor bruiser) { }

    /// <summary>A handler that watches for nobody.</summary>
    public TargetObjective GetObjectiveHandler() =>
        _targetPool.Find(static handler => !handler.ActiveRunning).Live() is { } free ? free : AddHandler();

    protected override void OnCreated()
    {
        for (var i = 0; i < _targetObjectivePoolStartSize; i++) AddHandler();
    }

    /// <summary>Begins the step for a bruiser, with a goal in place of its enemies.</summary>
    protected void Begin(Actor bruiser, Transform? goal, Action<Actor, TargetObjective> onComplete)
    {
        isComplete = false;
        var handler = GetObjectiveHandler();
        handler.Initialize(bruiser);
        bruiser.targetingHandeler.TargetOverride = goal;
        handler.SetObjective(this, onComplete);
    }

    /// <summary>Gives a bruiser back to its player or its computer, if it is under this step.</summary>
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
