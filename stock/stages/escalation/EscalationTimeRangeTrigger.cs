using System.ComponentModel;

namespace KZ.Game.Escalation;

/// <summary>Fires at the end of a window of the clock, or by chance inside it.</summary>
/// <remarks>The shared dice are seeded from the real time here, so a seeded round on such a stage does not repeat.</remarks>
[DisplayName("Time Range")]
public sealed class EscalationTimeRangeTrigger : EscalationTimeTriggerBase
{
    public float triggerOnPercentMin, triggerOnPercentMax;
    public float triggerEarlyPercentChance = 30;

    float _activationChance, _activationOnRandomPercent = 100;

    bool InWindow => _escalationTimePercentComplete >= triggerOnPercentMin;

    public override void OnInitialize()
    {
        base.OnInitialize();
        Dice.Shared.Reseed((int)Clock.RealNow);
        (_activationChance, _activationOnRandomPercent) = (0, Dice.Shared.Range(0, 100));
    }

    public override void OnUpdate()
    {
        base.OnUpdate();
        var window = _manager!.EscalationDuration * (triggerOnPercentMax - triggerOnPercentMin) / 100;
        if (InWindow) _activationChance += triggerEarlyPercentChance * Clock.Delta / window;
    }

    public override bool CanActivate() =>
        InWindow && _activationChance >= _activationOnRandomPercent || _escalationTimePercentComplete >= triggerOnPercentMax;
}
