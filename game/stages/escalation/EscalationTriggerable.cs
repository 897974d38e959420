using System.ComponentModel;

namespace KZ.Game.Escalation;

/// <summary>An escalation that a condition sets off.</summary>
[DisplayName("")]
public abstract class EscalationTriggerable : EscalationBase;
