using Costumes;

namespace KZ.Content;

/// <summary>The colours of players and the dyes of items. Their ids are saved and sent over the network: add new ones at the end.</summary>
public static class Palette
{
    /// <summary>The factor for the colour of cloth. It is a darker shade of the skin, so that both are seen as one crew.</summary>
    const float ClothShade = 0.78f;

    /// <summary>The colours of players. The first four are those of the teams.</summary>
    /// <remarks>Colours near the top of the list are the easiest to tell apart, also for the colour-blind.</remarks>
    public static ColorDatabase PlayerColours() => new(
        Player(0, "COLOUR_RED", "CC0B0A"),
        Player(1, "COLOUR_BLUE", "1455FD"),
        Player(2, "COLOUR_YELLOW", "FFED3D"),
        Player(3, "COLOUR_GREEN", "0BB674"),
        Player(4, "COLOUR_PURPLE", "7A11AF"),
        Player(5, "COLOUR_PINK", "FE91BE"),
        Player(6, "COLOUR_SKY", "33CBFF"),
        Player(7, "COLOUR_ORANGE", "FF7308"),
        Player(8, "COLOUR_LIME", "9FD629"),
        Player(9, "COLOUR_BROWN", "722E11"),
        Player(10, "COLOUR_WHITE", "F7FCFF"),
        Player(11, "COLOUR_BLACK", "232333"));

    /// <summary>The dyes of items. They are pale, so that no item outshines the crew's colour. Id 0 means no dye.</summary>
    public static ColorDatabase Dyes() => new(
        Dye(1, "DYE_CREAM", "F1E6CF"),
        Dye(2, "DYE_SAND", "D4B98C"),
        Dye(3, "DYE_MUSTARD", "C9A452"),
        Dye(4, "DYE_CLAY", "BC7F5E"),
        Dye(5, "DYE_ROSE", "CC9A9A"),
        Dye(6, "DYE_PLUM", "7E5A74"),
        Dye(7, "DYE_LAVENDER", "A99FC6"),
        Dye(8, "DYE_DENIM", "5F7A9C"),
        Dye(9, "DYE_MINT", "A3C9BA"),
        Dye(10, "DYE_MOSS", "75865A"),
        Dye(11, "DYE_COCOA", "6E5546"),
        Dye(12, "DYE_CHARCOAL", "45464F"));

    static ColorObject Player(ushort id, string key, string hex)
    {
        var skin = Colour.FromHex(hex)!.Value;
        return new ColorObject(id, key, skin, Colour.FromHex((skin * ClothShade).WithAlpha(1).ToHex())!.Value);
    }

    static ColorObject Dye(ushort id, string key, string hex) => new(id, key, Colour.FromHex(hex)!.Value);
}
