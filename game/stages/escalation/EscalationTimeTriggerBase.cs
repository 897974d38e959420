namespace KZ.Game.Escalation;

/// <summary>Base of escalations that depend on the elapsed share of the escalation clock.</summary>
public class EscalationTimeTriggerBase : EscalationTriggerable
{
    protected float _escalationTimePercentComplete;

    public override void OnInitialize() => _escalationTimePercentComplete = 0;

    public override void OnUpdate() =>
        _escalationTimePercentComplete = MathF.Abs(1 - _manager!.EscalationTimeRemaining / _manager.EscalationDuration) * 100;
}
