/// <summary>
/// Passes list shuffling on to the shared Dice, so callers need no generator of their own.
/// </summary>
public static class UtilityFunctions
{
    public static void Shuffle<T>(IList<T> list) => Dice.Shared.Shuffle(list);
}
