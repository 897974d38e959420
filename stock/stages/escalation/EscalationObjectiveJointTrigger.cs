using System.ComponentModel;
using KZ.Game.Objective;

namespace KZ.Game.Escalation;

/// <summary>Escalation that fires when a joint on its object has broken.</summary>
[DisplayName("Joint Break")]
public sealed class EscalationObjectiveJointTrigger : EscalationObjectivePartTrigger
{
    public override void OnInitialize() => AssignObjective<ObjectiveJointBreak>();
}
