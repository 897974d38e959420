/// <summary>A component that throws dice on each machine for itself: give it only to things that no bruiser touches.</summary>
public abstract class Decoration : Component
{
    static Dice? dice;

    /// <summary>Not the match's dice, so that a host without scenery plays the same match.</summary>
    protected internal static Dice Dice => dice ??= Dice.Own("Decoration");

    internal static void ResetDice() => dice = null;
}
