namespace KZ.View;

/// <summary>A viewpoint where a headset's rig can stand; anchors are linked into a chain.</summary>
public class CameraAnchor : Component
{
    public CameraAnchor? PreviousAnchorRef, NextAnchorRef;
}
