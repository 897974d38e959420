namespace KZ.Game.Escalation;

/// <summary>An escalation that goes by how much of the clock has run.</summary>
public class EscalationTimeTriggerBase : EscalationTriggerable
{
    protected float _escalationTimePercentComplete;

    public override void OnInitialize() => _escalationTimePercentComplete = 0;

    public override void OnUpdate() =>
        _escalationTimePercentComplete = MathF.Abs(1 - _manager!.EscalationTimeRemaining / _manager.EscalationDuration) * 100;
}
