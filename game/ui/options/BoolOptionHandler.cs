/*
 * Flips a bool for a step in either direction, so the range is never read; StepTo shows and
 * announces it.
 */
namespace KZ.UI;

/// <summary>An on/off switch.</summary>
public sealed class BoolOptionHandler : TextOptionHandler<bool>
{
    public string trueText = "On", falseText = "Off";

    protected override string ValueText => currentValue ? trueText : falseText;

    public override void DecrementValue() => StepTo(!currentValue);
    public override void IncrementValue() => StepTo(!currentValue);
}
