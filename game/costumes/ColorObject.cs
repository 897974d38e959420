namespace Costumes;

/// <summary>A named colour. A player's has two: the skin's at index 0, the costume's at index 1. A dye has one.</summary>
/// <param name="LocCode">The key of its name.</param>
public sealed record ColorObject(ushort Id, string LocCode, params Colour[] Colors)
{
    public bool HasColors => Colors.Length > 0;

    /// <summary>The colour at an index; the nearest one for an index outside, white without any.</summary>
    public Colour GetColor(int index) => HasColors ? Colors[Math.Clamp(index, 0, Colors.Length - 1)] : Colour.White;

    /// <summary>Whether one of its colours equals this one.</summary>
    public bool Holds(Colour colour)
    {
        foreach (var own in Colors)
            if (own == colour) return true;
        return false;
    }
}
