namespace KZ.View;

/// <summary>A viewpoint where a headset's rig can stand; anchors are linked into a chain.</summary>
public class CameraAnchor : Component
{
    public CameraAnchor? PreviousAnchorRef, NextAnchorRef;

    /// <summary>What would stand in the way of the view; hidden while the viewer stands here.</summary>
    public readonly List<Renderer> _disableList = [];

    /// <summary>Where the viewer starts in the scene.</summary>
    public bool isDefaultAnchor;

    /// <summary>The order among the scene's anchors: of several defaults the lowest counts.</summary>
    public int ID { get; set; }

    public virtual CameraAnchor? PreviousAnchor => PreviousAnchorRef.Live();
    public virtual CameraAnchor? NextAnchor => NextAnchorRef.Live();

    public static int compareID(CameraAnchor? a, CameraAnchor? b) =>
        a == null || b == null ? (a != null).CompareTo(b != null) : a.ID.CompareTo(b.ID);

    public void Set(Transform transform) => Set(transform.Position, transform.Rotation);
    public void Set(Vector3 position, Quaternion rotation) => Transform.SetPose(position, rotation);

    public void EnterAnchor() => Show(false);
    public void LeftAnchor() => Show(true);

    void Show(bool shown)
    {
        foreach (var renderer in _disableList)
            if (renderer != null) renderer.Enabled = shown;
    }
}
