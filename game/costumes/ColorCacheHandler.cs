namespace KZ.Data;

/// <summary>The colours that players can have. None has a name until the table of colours is there.</summary>
public static class ColorCacheHandler
{
    /// <summary>Reads the colours anew.</summary>
    public static void ResetColours() { }

    /// <summary>The place of a crew's colour in the table, or -1.</summary>
    public static int GetIndexForCrewColor(Colour crew) => -1;

    /// <summary>The place of a pair of colours in the table, or -1.</summary>
    public static int GetIndexForColors(Colour primary, Colour costume) => -1;

    /// <summary>The pair of colours at a place of the table: grey without one.</summary>
    public static (Colour PlayerColour, Colour CostumeColour) GetColourAtIndex(int index) => (Colour.Grey, Colour.Grey);

    /// <summary>The key of a colour's name.</summary>
    public static string GetColourLocCode(int index) => "COLOUR_UNKNOWN";
}
