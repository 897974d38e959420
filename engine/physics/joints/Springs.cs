namespace Toybox;

/// <summary>Turns springs and dampers into what the solver understands.</summary>
static class Springs
{
    /// <summary>Softness and bias that act like a spring and a damper, also when they are stiff.</summary>
    public static (float Softness, float Bias) Tune(float spring, float damper)
    {
        var softness = 1 / Math.Max(damper + Physics.Substep * spring, 1e-9f);
        return (softness, Clock.Step * spring * softness);
    }
}
