using System.ComponentModel;

namespace KZ.Game.Escalation;

/// <summary>Fires when a percentage of the escalation clock has run.</summary>
[DisplayName("Time")]
public sealed class EscalationTimeTrigger : EscalationTimeTriggerBase
{
    public float triggerOnPercent = 100;

    public override bool CanActivate() => _escalationTimePercentComplete >= triggerOnPercent;
}
