public static class UtilityFunctions
{
    /// <summary>Brings a list into a random order.</summary>
    public static void Shuffle<T>(IList<T> list) => Dice.Shared.Shuffle(list);
}
