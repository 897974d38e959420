namespace KZ.View;

/// <summary>A viewpoint for headsets. Viewpoints are linked in a chain.</summary>
public class CameraAnchor : Component
{
    public CameraAnchor? PreviousAnchorRef, NextAnchorRef;

    /// <summary>Objects that block the view from here, and are hidden while the viewpoint is used.</summary>
    public readonly List<Renderer> _disableList = [];

    /// <summary>Whether the viewer starts here.</summary>
    public bool isDefaultAnchor;

    /// <summary>The order of the viewpoints. Of several default ones, the one with the lowest number applies.</summary>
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
