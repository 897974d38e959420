namespace Toybox;

/// <summary>White space and other invisible characters. They are never drawn, because fonts differ in which of them they have.</summary>
static class Blanks
{
    public static bool Is(int character) => Width(character) >= 0;

    /// <summary>The width relative to the type size; -1 for a character that a font must draw.</summary>
    public static float Width(int character) => character switch
    {
        ' ' or 0xA0 => 0.25f,
        '\t' => 1,
        < ' ' or >= 0x7F and < 0xA0 or 0xAD => 0,
        0x2002 => 0.5f,
        0x2003 or 0x3000 => 1,
        0x2004 => 0.33f,
        0x2005 => 0.25f,
        0x2006 or 0x2009 or 0x202F => 0.17f,
        0x2007 => 0.55f,
        0x2008 => 0.22f,
        0x200A => 0.08f,
        0x205F => 0.22f,
        >= 0x200B and <= 0x200F or >= 0x2028 and <= 0x202E or >= 0x2060 and <= 0x206F => 0,
        >= 0xFE00 and <= 0xFE0F or 0xFEFF or >= 0xE0000 and <= 0xE01EF => 0,
        _ => -1,
    };
}
