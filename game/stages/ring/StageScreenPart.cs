namespace KZ.Stages.Ring;

/// <summary>One of the things that the ring's big screen can show.</summary>
public abstract class StageScreenPart : Component
{
    public StageScreenPartManager _manager = null!;

    /// <summary>It wants to be shown.</summary>
    public bool _show;

    public bool Show => _show;

    public void SetShow(bool show) => _show = show;

    /// <summary>The screen has come to life.</summary>
    public virtual void Setup() { }

    public abstract void OnFocusGained();
    public abstract void OnFocusLossed();

    /// <summary>In each frame in which it is on the screen.</summary>
    public virtual void UpdateActive() { }

    /// <summary>The screen is gone.</summary>
    public virtual void Cleanup() { }

    /// <summary>The back camera takes a point's position and rotation.</summary>
    private protected void CutTo(Transform point) => _manager.BackCamera.Transform.SetPose(point.Position, point.Rotation);
}
