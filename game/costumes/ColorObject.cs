namespace Costumes;

/// <summary>A named colour. A player's has two values: the skin's at index 0 and the costume's at index 1. A dye has one.</summary>
/// <param name="LocCode">The text key of the colour's name.</param>
public sealed record ColorObject(ushort Id, string LocCode, params Colour[] Colors)
{
    public bool HasColors => Colors.Length > 0;

    /// <summary>The value at an index, or the nearest one outside the list; white without any.</summary>
    public Colour GetColor(int index) => HasColors ? Colors[Math.Clamp(index, 0, Colors.Length - 1)] : Colour.White;

    /// <summary>Whether one of the values equals this colour.</summary>
    public bool Holds(Colour colour)
    {
        foreach (var own in Colors)
            if (own == colour) return true;
        return false;
    }
}
