using System.ComponentModel;

namespace KZ.Game.Escalation;

/// <summary>Escalation that fires at a random time within a range of the clock, at the latest at its end.</summary>
/// <remarks>Reseeds the shared dice from the real time, so a seeded round on such a stage cannot be repeated.</remarks>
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
