/// <summary>
/// Base of decorative components that use random numbers of their own on each machine. Only for things that no bruiser touches.
/// </summary>
public abstract class Decoration : Component
{
    static Dice? dice;

    /// <summary>Separate from the match's random numbers, so that a headless host without scenery plays the same match.</summary>
    protected internal static Dice Dice => dice ??= Dice.Own("Decoration");

    internal static void ResetDice() => dice = null;
}
