using Wire;

namespace KZ.Networking.Sync;

/// <summary>Recreates a broken joint while a second one still holds, about which the piece bends meanwhile.</summary>
public sealed class BendingJointSyncTrigger : ReconnectableJointSyncTrigger
{
    public Joint? _bendJointLink;

    public override void RecreateJoint()
    {
        if (_bendJointLink != null) base.RecreateJoint();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (!NetworkServer.active) _bendJointLink.Live()?.Destroy();
    }
}
