using KZ.Game.Objective;
using KZ.Networking.Objects;

namespace KZ.Game.Escalation;

/// <summary>Base of escalations that fire when a part of an objective on their own object is done.</summary>
public abstract class EscalationObjectivePartTrigger : EscalationTriggerable
{
    bool _objectivePartAchieved;

    public bool IsObjectiveComplete => _objectivePartAchieved;

    public override bool CanActivate() => _objectivePartAchieved;

    /// <summary>Further conditions for the moment at which the part is done.</summary>
    public virtual bool OnAchievedConditions() => true;

    /// <summary>Subscribes to the object's objective part of a type, which is added if missing.</summary>
    public T AssignObjective<T>() where T : ObjectivePart, new()
    {
        var part = Get<T>().Live() ?? GameObject.Add<T>();
        part.OnAchieved -= ObjectivePartAchieved;
        part.OnAchieved += ObjectivePartAchieved;
        return part;
    }

    bool ObjectivePartAchieved(NetBruiser? player, ObjectivePart part) => _objectivePartAchieved = OnAchievedConditions();
}
