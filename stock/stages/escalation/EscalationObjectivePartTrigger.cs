using KZ.Game.Objective;
using KZ.Networking.Objects;

namespace KZ.Game.Escalation;

/// <summary>An escalation that fires once a part of an objective on its own object has been done.</summary>
public abstract class EscalationObjectivePartTrigger : EscalationTriggerable
{
    bool _objectivePartAchieved;

    public bool IsObjectiveComplete => _objectivePartAchieved;

    public override bool CanActivate() => _objectivePartAchieved;

    /// <summary>Further conditions that must hold when the part reports.</summary>
    public virtual bool OnAchievedConditions() => true;

    /// <summary>Listens to the object's part of a kind, which is added when there is none.</summary>
    public T AssignObjective<T>() where T : ObjectivePart, new()
    {
        var part = Get<T>().Live() ?? GameObject.Add<T>();
        part.OnAchieved -= ObjectivePartAchieved;
        part.OnAchieved += ObjectivePartAchieved;
        return part;
    }

    bool ObjectivePartAchieved(NetBruiser? player, ObjectivePart part) => _objectivePartAchieved = OnAchievedConditions();
}
