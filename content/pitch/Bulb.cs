/*
 * Scales a light's intensity and its glass's emission by one clock-driven sine each frame,
 * starting from the intensity read in OnStarted.
 */
namespace KZ.Content;

/// <summary>The glass round a lamp, which flashes while the lamp is on.</summary>
[Needs(typeof(Light), typeof(MeshRenderer))]
sealed class Bulb : Component
{
    const float FlashesASecond = 2.5f;

    Light lamp = null!;
    Material glass = null!;
    float intensity;

    protected override void OnStarted()
    {
        lamp = Get<Light>()!;
        glass = Get<MeshRenderer>()!.SharedMaterial!;
        intensity = Get<Light>()!.Intensity;
    }

    protected override void OnFrame()
    {
        // The wave swings between 0.3 and 1, and a disabled lamp gives 0, which darkens the glass
        // too.
        var glow = lamp.Enabled ? 0.65f + 0.35f * MathF.Sin((float)(Clock.Now * FlashesASecond % 1) * MathF.Tau) : 0;
        lamp.Intensity = intensity * glow;
        glass.SetColour("_EmissionColor", lamp.Colour.Toned(glow * 2.2f));
    }
}
