using System.ComponentModel;

namespace KZ.Game.Escalation;

/// <summary>Fires at a share of the clock.</summary>
[DisplayName("Time")]
public sealed class EscalationTimeTrigger : EscalationTimeTriggerBase
{
    public float triggerOnPercent = 100;

    public override bool CanActivate() => _escalationTimePercentComplete >= triggerOnPercent;
}
