using KZ.View.Controllers;

namespace KZ.View;

/// <summary>Knows at which anchor a headset's rig stands. It goes where it is sent; it does not look for a scene's anchors yet.</summary>
public sealed class CameraAnchors : Component
{
    public static event Action? OnAnchorChanged;

    public CameraAnchor? Current { get; private set; }

    public void Next() => ChangeToAnchor(Current.Live()?.NextAnchorRef);
    public void Prev() => ChangeToAnchor(Current.Live()?.PreviousAnchorRef);

    public bool ChangeToAnchor(CameraAnchor? target)
    {
        if (target == null || target == Current) return true;
        if (ViewController.Instance != null) ViewController.Instance.DoChange(Select);
        else Select();
        return true;

        void Select()
        {
            Current = target;
            Guard.Raise(OnAnchorChanged);
            ViewController.Instance.Live()?.CompleteChange();
        }
    }

    internal static void ResetStatics() => OnAnchorChanged = null;
}
