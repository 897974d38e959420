namespace Toybox;

/// <summary>A number that is drawn anew between two ends each time; one number or two in brackets will do to write it.</summary>
public readonly record struct FloatRange(float From, float To)
{
    public static implicit operator FloatRange(float value) => new(value, value);
    public static implicit operator FloatRange((float From, float To) ends) => new(ends.From, ends.To);

    public float Draw(Dice dice) => From == To ? From : dice.Range(From, To);
}
