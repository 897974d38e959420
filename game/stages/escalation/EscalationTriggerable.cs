using System.ComponentModel;

namespace KZ.Game.Escalation;

/// <summary>Base of escalations that fire on a condition.</summary>
[DisplayName("")]
public abstract class EscalationTriggerable : EscalationBase;
