/// <summary>Empties a target group when it is switched off.</summary>
public sealed class CMTargetGroup : Component
{
    public TargetGroup? myTargetGroup;
    public CMTrackingInfo.trackType myTargets;

    protected override void OnDisabled()
    {
        if (myTargetGroup != null) myTargetGroup.Members = [];
    }
}
