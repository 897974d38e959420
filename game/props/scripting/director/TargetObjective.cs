/*
 * Polls a step once a frame for one bruiser, and calls back when the step's isComplete is set.
 * AIBehaviourBase pools these handlers and calls Initialize before SetObjective, because the watch
 * ends without a callback when there is no bruiser. The pool treats a handler as idle while
 * ActiveRunning is false.
 */
using Voriz;

namespace KZ.Game.AI;

/// <summary>Watches a step of a <see cref="BruiserDirector"/> for one bruiser, and calls back when the step is complete.</summary>
public sealed class TargetObjective : Component
{
    public enum ObjectiveGoal { MoveTo }

    public delegate bool GoalCondition();

    /// <summary>Stored, but not used: the step knows its goal.</summary>
    public Transform? target;

    public GoalCondition? ConditionPredicate;

    Actor? _actorRef;
    Routine? objectiveUpdate;

    public AIBehaviourBase? _objective { get; private set; }
    public bool ActiveRunning => objectiveUpdate is { Finished: false };

    public void Initialize(Actor? bruiser)
    {
        StopCurrentObjective();
        _actorRef = bruiser;
    }

    public bool Targeted(Actor bruiser) => _actorRef == bruiser;

    public void SetObjective(AIBehaviourBase step, Action<Actor, TargetObjective> onComplete)
    {
        _objective = step;
        StopCurrentObjective();
        objectiveUpdate = Run(Watch(step, onComplete));
    }

    public void StopCurrentObjective()
    {
        Stop(objectiveUpdate);
        objectiveUpdate = null;
    }

    protected override void OnDisabled() => StopCurrentObjective();

    IEnumerator<Wait> Watch(AIBehaviourBase step, Action<Actor, TargetObjective> onComplete)
    {
        while (_actorRef != null && !step.isComplete) yield return Wait.NextFrame;
        // Cleared before the callback, which can reach Initialize through HandBack and would
        // otherwise stop this routine from within itself.
        objectiveUpdate = null;
        if (_actorRef != null) onComplete(_actorRef, this);
    }
}
