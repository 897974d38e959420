namespace Toybox;

/// <summary>Converts display colours to the linear light with which shaders calculate.</summary>
static class ColourLight
{
    const float Curve = 2.2f;

    /// <summary>Converts a colour. Negative values keep their sign, and nothing is clamped.</summary>
    public static Vector4 ToLight(this Colour colour) => new(ToLight(colour.R), ToLight(colour.G), ToLight(colour.B), colour.A);

    public static float ToLight(float value) => MathF.CopySign(MathF.Pow(MathF.Abs(value), Curve), value);
}
