namespace Toybox;

/// <summary>Turns loud moments down as a whole, so that waves keep their shape. Quiet moments are unchanged.</summary>
sealed class Limiter
{
    const float Knee = 0.6f, Recovery = 1 - 1 / (0.2f * Sound.Rate);

    float peak;

    /// <summary>The factor for the next sample.</summary>
    public float Next(float left, float right)
    {
        peak = Math.Max(peak * Recovery, Math.Max(MathF.Abs(left), MathF.Abs(right)));
        return peak <= Knee ? 1 : (Knee + (1 - Knee) * MathF.Tanh((peak - Knee) / (1 - Knee))) / peak;
    }
}
