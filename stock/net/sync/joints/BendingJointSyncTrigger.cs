using Wire;

namespace KZ.Networking.Sync;

/// <summary>A joint that is made again for as long as a second one, about which the piece bends meanwhile, still holds.</summary>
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
