using Wire;

namespace KZ.Networking.Sync;

/// <summary>Recreates a broken joint as a fixed one after a short time. The joint must be set before the trigger is enabled.</summary>
public class ReconnectableJointSyncTrigger : JointBreakSyncTrigger
{
    /// <summary>Seconds from the break until the joint is recreated: 0 for one frame, less for never.</summary>
    public float _reconnectTime = 0.01f;

    GameObject? _object;
    Body? _reconnectTarget;

    public override void OverrideSync(bool state)
    {
        base.OverrideSync(state);
        if (!NetworkServer.active && !state && Reconnect()) InvulnJoint();
    }

    public override void OnBreak()
    {
        base.OnBreak();
        if (_reconnectTime >= 0) Run(RecreateLater());
    }

    public virtual void RecreateJoint()
    {
        if (Reconnect()) SetupJoint();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (Joint != null) (_object, _reconnectTarget) = (Joint.GameObject, Joint.Connected);
    }

    bool Reconnect()
    {
        if (Joint != null || _object == null) return false;
        Joint = _object.Add<FixedJoint>(joint => joint.Connected = _reconnectTarget);
        return true;
    }

    IEnumerator<Wait> RecreateLater()
    {
        yield return _reconnectTime > 0 ? _reconnectTime : Wait.NextFrame;
        RecreateJoint();
    }
}
