/*
 * In OnFrame a click on the emitter's own collider is turned into an impact strength and sent
 * through the emitter's ImpactSoundCheck. The emitter's currentImpactState is then read back and
 * painted on the renderer's materials. The label's text is set once, at the start.
 */
namespace Audio;

/// <summary>An aid for test scenes: a click sounds a box, left softly and right hard, and its colour shows what it played.</summary>
public sealed class AudioBoxLabel : Component
{
    static readonly Property ColourProperty = "_Color";

    public Label? _nameBar;
    public PhysicAudioEmitter? _emitter;

    Colour boxCol = Colour.White;

    protected override void OnStarted()
    {
        if (_nameBar != null && _emitter != null) _nameBar.Text = _emitter.audioData.Live()?.Name ?? "no audio data";
    }

    protected override void OnFrame()
    {
        if (_emitter == null) return;
        if (InputDevices.Mouse is { } mouse && (mouse.LeftButton.Pressed || mouse.RightButton.Pressed) && PointsAtEmitter(mouse)
            && _emitter.audioData.Live() is { } data)
        {
            // Left gives exactly the soft threshold and right 0.1 above the hard one; if both are
            // pressed, right wins.
            var magnitude = mouse.RightButton.Pressed ? data.hardTriggerThreshold + 0.1f : data.softTriggerThreshold;
            _emitter.ImpactSoundCheck(magnitude, _emitter.Transform.Position);
        }

        var colour = _emitter.currentImpactState switch
        {
            PhysicAudioEmitter.ImpactState.Soft => new Colour(0, 1, 0),
            PhysicAudioEmitter.ImpactState.Hard => new Colour(1, 0, 0),
            _ => new Colour(0.5f, 0.5f, 0.5f),
        };
        // White is none of the three state colours, so the first frame with a renderer paints.
        // Without one boxCol stays as it is, and the next frame tries again.
        if (colour == boxCol || Get<Renderer>() is not { } renderer) return;
        boxCol = colour;
        foreach (var material in renderer.Materials)
            if (material != null && material.Has(ColourProperty)) material.SetColour(ColourProperty, colour);
    }

    bool PointsAtEmitter(Mouse mouse)
    {
        if (Camera.Main.Live() is not { } camera) return false;
        var (origin, direction) = camera.ScreenToRay(mouse.Position);
        // The collider that is hit must carry the emitter on its own object; one on a child does
        // not count.
        return Physics.Ray(origin, direction, out var hit) && hit.Collider.Get<PhysicAudioEmitter>() == _emitter;
    }
}
