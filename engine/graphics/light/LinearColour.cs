namespace Toybox;

/// <summary>Converts display colours to the linear light with which shaders calculate.</summary>
static class LinearColour
{
    const float Curve = 2.2f;

    /// <summary>Converts a colour. Negative values keep their sign, and nothing is clamped.</summary>
    public static Vector4 ToLinear(this Colour colour) => new(ToLinear(colour.R), ToLinear(colour.G), ToLinear(colour.B), colour.A);

    public static float ToLinear(float value) => MathF.CopySign(MathF.Pow(MathF.Abs(value), Curve), value);
}
