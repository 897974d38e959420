using KZ.Game.Tool.ActorEvents;
using Voriz;

namespace KZ.Game.AI;

/// <summary>
/// A scripted sequence: takes a bruiser through a queue of steps, such as walking somewhere and waiting, and then returns control.
/// </summary>
/// <remarks>All bruisers share one completion flag and the steps' state, so the first to arrive ends the step for everybody.</remarks>
public sealed class BruiserDirector : Component, IActorOnTriggerEvent
{
    /// <summary>Directs every bruiser that spawns from now on. Clear it for a director that a trigger starts.</summary>
    public bool _doOnSpawn = true;

    public List<AIBehaviourBase> _aiObjectivesQueue = [];

    /// <summary>Stored, but not used: the steps have their own nodes, pools and camera switch.</summary>
    public OnActorEventBase? _onCompleteEventTrigger;

    public List<Transform> _aiMovementNode = [];
    public Dictionary<GameObject, Actor.ControlledTypes> _controllerStore = [];
    public List<TargetObjective> _targetPool = [];
    public int _poolStartSize = 3;
    public bool _refreshCamera = true;

    bool currentobjectiveComplete;

    /// <summary>Routine of the latest sequence.</summary>
    public Routine? _aiObjectivesCoroutine { get; private set; }

    public void Event(Actor bruiser)
    {
        if (_aiObjectivesQueue.Count > 0) StartBruiserDirecting(bruiser);
        else Log.Warning("[BRUISERDIRECTOR] No AI objectives have been added to the list.", GameObject);
    }

    public void StartBruiserDirecting(Actor bruiser) => _aiObjectivesCoroutine = Run(Direct(bruiser));

    /// <summary>Called by a step that has ended.</summary>
    public void CheckObjectiveComplete(Actor bruiser) => currentobjectiveComplete = true;

    protected override void OnCreated()
    {
        if (_doOnSpawn) Actor.OnActorSetup += StartBruiserDirecting;
    }

    protected override void OnDestroyed()
    {
        Actor.OnActorSetup -= StartBruiserDirecting;
        foreach (var step in _aiObjectivesQueue) step.OnBehaviourComplete.Remove(CheckObjectiveComplete);
    }

    IEnumerator<Wait> Direct(Actor bruiser)
    {
        for (var i = 0; i < _aiObjectivesQueue.Count && bruiser != null; i++)
        {
            var step = _aiObjectivesQueue[i];
            currentobjectiveComplete = false;
            step.OnBehaviourComplete.Remove(CheckObjectiveComplete);
            step.OnBehaviourComplete.Add(CheckObjectiveComplete);
            step.ExecuteBehaviour(bruiser);
            while (!currentobjectiveComplete && bruiser != null) yield return Wait.NextFrame;
        }
    }
}
