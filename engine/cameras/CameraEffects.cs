namespace Toybox;

/// <summary>Effects that override those of all volumes while the virtual camera on its object is live.</summary>
public sealed class CameraEffects : Component
{
    public VolumeProfile? Profile { get; set; }
}
