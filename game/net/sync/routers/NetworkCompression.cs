namespace Skein.Utils;

/// <summary>Quantises numbers of a known range into 16 bits.</summary>
public static class NetworkCompression
{
    /// <summary>Truncates towards zero; values outside the range saturate, and NaN gives 0.</summary>
    public static short Downcast(float value, float range) =>
        float.IsNaN(value) ? (short)0 : (short)(Math.Clamp(value / range, -1, 1) * short.MaxValue);

    public static float Upcast(short value, float range) => value / (float)short.MaxValue * range;
}
