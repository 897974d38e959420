using Voriz;

namespace KZ.Game.AI;

/// <summary>A step in which a bruiser's movement target is itself for a while. A player keeps control meanwhile.</summary>
public sealed class AITimedWaitObjective : AIBehaviourBase
{
    /// <summary>Duration in seconds, read once when the step is created.</summary>
    public float _waitDuration = 2;

    Wait _waitSeconds;

    /// <summary>Routine of the latest wait.</summary>
    public Routine? _waitCoroutine { get; private set; }

    public override void ExecuteBehaviour(Actor bruiser)
    {
        Begin(bruiser, bruiser.Transform, OnObjectiveComplete);
        _waitCoroutine = Run(Linger());
    }

    public void OnObjectiveComplete(Actor bruiser, TargetObjective handler)
    {
        HandBack(bruiser, handler, releaseInputs: false);
        OnBehaviourComplete.Raise(bruiser);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _waitSeconds = _waitDuration;
    }

    IEnumerator<Wait> Linger()
    {
        yield return _waitSeconds;
        isComplete = true;
    }
}
