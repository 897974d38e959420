namespace KZ.Stages.Ring;

/// <summary>Base of the parts that the ring's big screen can show.</summary>
public abstract class StageScreenPart : Component
{
    public StageScreenPartManager _manager = null!;

    /// <summary>Whether the part wants to be shown.</summary>
    public bool _show;

    public bool Show => _show;

    public void SetShow(bool show) => _show = show;

    /// <summary>Called when the screen is created.</summary>
    public virtual void Setup() { }

    public abstract void OnFocusGained();
    public abstract void OnFocusLossed();

    /// <summary>Called in each frame while the part is on the screen.</summary>
    public virtual void UpdateActive() { }

    /// <summary>Called when the screen is destroyed.</summary>
    public virtual void Cleanup() { }

    /// <summary>Moves the back camera to the pose of a point.</summary>
    private protected void CutTo(Transform point) => _manager.BackCamera.Transform.SetPose(point.Position, point.Rotation);
}
