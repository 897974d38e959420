namespace Toybox;

/// <summary>Between display colours and the amounts of light that shaders calculate with.</summary>
static class ColourLight
{
    const float Curve = 2.2f;

    /// <summary>Keeps the sign and does not clamp.</summary>
    public static Vector4 ToLight(this Colour colour) => new(ToLight(colour.R), ToLight(colour.G), ToLight(colour.B), colour.A);

    public static float ToLight(float value) => MathF.CopySign(MathF.Pow(MathF.Abs(value), Curve), value);
}
