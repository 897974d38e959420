namespace Toybox;

/// <summary>Leaves quiet moments alone and turns loud ones down as a whole, so that waves keep their shape.</summary>
sealed class Limiter
{
    const float Knee = 0.6f, Recovery = 1 - 1 / (0.2f * Sound.Rate);

    float peak;

    /// <summary>The share of the next sample that may pass.</summary>
    public float Next(float left, float right)
    {
        peak = Math.Max(peak * Recovery, Math.Max(MathF.Abs(left), MathF.Abs(right)));
        return peak <= Knee ? 1 : (Knee + (1 - Knee) * MathF.Tanh((peak - Knee) / (1 - Knee))) / peak;
    }
}
