namespace Lumbervane.Common;

/// <summary>Short cuts to the shared random numbers.</summary>
public static class RandomX
{
    public static bool randomBool => Dice.Shared.Range(0, 2) == 1;

    /// <summary>Between two numbers, with either sign.</summary>
    public static float RandomSignedRange(float min, float max)
    {
        var r = Dice.Shared.Range(min, 2 * max);
        return r > max ? r * -0.5f : r;
    }

    /// <summary>Whether a chance in percent comes true; also 0 does, once in a hundred times.</summary>
    public static bool PercentChance(int chance) => chance >= Dice.Shared.Range(0, 100);
    public static bool PercentChance(float chance) => chance >= Dice.Shared.Range(float.Epsilon, 100);

    public static float RandomSign(float val) => randomBool ? val : -val;
}
