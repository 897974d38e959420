namespace Toybox;

/// <summary>Converts springs and dampers to the solver's softness and bias.</summary>
static class Springs
{
    /// <summary>Values that act like a spring and a damper, even stiff ones.</summary>
    public static (float Softness, float Bias) Tune(float spring, float damper)
    {
        var softness = 1 / Math.Max(damper + Physics.Substep * spring, 1e-9f);
        return (softness, Clock.Step * spring * softness);
    }
}
