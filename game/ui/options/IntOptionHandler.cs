using System.Globalization;

namespace KZ.UI;

/// <summary>A whole number in a range, shown as digits or by a name.</summary>
public sealed class IntOptionHandler : TextOptionHandler<int>
{
    public int valueIncrement = 1;

    /// <summary>A step past one end leads to the other.</summary>
    public bool loop;

    /// <summary>Names by value; a value without one shows its number.</summary>
    public string[] valueNameOverrides = [];

    protected override string ValueText => valueNameOverrides.ElementAtOrDefault(currentValue) is { Length: > 0 } name
        ? name
        : currentValue.ToString(CultureInfo.InvariantCulture);

    public override void DecrementValue()
    {
        var value = currentValue - valueIncrement;
        StepTo(value >= minimumValue ? value : loop ? maximumValue : minimumValue);
    }

    public override void IncrementValue()
    {
        var value = currentValue + valueIncrement;
        StepTo(value <= maximumValue ? value : loop ? minimumValue : maximumValue);
    }
}
