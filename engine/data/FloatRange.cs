namespace Toybox;

/// <summary>A range from which a number is drawn each time. One number converts to it, and so do two in brackets.</summary>
public readonly record struct FloatRange(float From, float To)
{
    public static implicit operator FloatRange(float value) => new(value, value);
    public static implicit operator FloatRange((float From, float To) ends) => new(ends.From, ends.To);

    public float Draw(Dice dice) => From == To ? From : dice.Range(From, To);
}
