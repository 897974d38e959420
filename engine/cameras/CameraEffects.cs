namespace Toybox;

/// <summary>Effects that stand above all volumes while the virtual camera on its object is shown.</summary>
public sealed class CameraEffects : Component
{
    public VolumeProfile? Profile { get; set; }
}
