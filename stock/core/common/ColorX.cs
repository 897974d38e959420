/*
 * Makes colours from whole-number channels and copies of a colour with some channels exchanged.
 * The colour passed in stays as it was, so a caller has to use the result.
 */
namespace Lumbervane.Common;

/// <summary>Colours with one part replaced.</summary>
public static class ColorX
{
    /// <summary>
    /// Nothing is clamped: 51 becomes 0.2, and 510 becomes 2.
    /// </summary>
    public static Colour RGB(int r, int g, int b, int a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    public static Colour RepR(this Colour colour, float newVal) => new(newVal, colour.G, colour.B, colour.A);
    public static Colour RepG(this Colour colour, float newVal) => new(colour.R, newVal, colour.B, colour.A);
    public static Colour RepB(this Colour colour, float newVal) => new(colour.R, colour.G, newVal, colour.A);
    public static Colour RepA(this Colour colour, float newVal) => new(colour.R, colour.G, colour.B, newVal);
    public static Colour RepRGB(this Colour colour, Vector3 rgb) => new(rgb.X, rgb.Y, rgb.Z, colour.A);
    public static Vector3 GetRGB(this Colour colour) => new(colour.R, colour.G, colour.B);
}
