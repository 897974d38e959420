using System.Globalization;

namespace KZ.UI;

/// <summary>An option for a whole number in a range, shown as digits or as a name.</summary>
public sealed class IntOptionHandler : TextOptionHandler<int>
{
    public int valueIncrement = 1;

    /// <summary>Makes the value wrap round at both ends.</summary>
    public bool loop;

    /// <summary>Names by value. A value without a name is shown as a number.</summary>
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
