namespace KZ.Content;

/// <summary>A range along one axis: <c>(5, 8)</c>, or a single number for as far to both sides of 0.</summary>
public readonly record struct Interval(float From, float To)
{
    public float Middle => (From + To) / 2;
    public float Length => MathF.Abs(To - From);

    public static implicit operator Interval((float From, float To) ends) => new(ends.From, ends.To);
    public static implicit operator Interval(float half) => new(-half, half);
}
