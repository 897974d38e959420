/// <summary>Notifies a component that a copy is about to replace the joint of its object.</summary>
public interface IAutoJointV2PrecopyEvent
{
    void OnAutoJointV2Precopy(Joint newJoint);
}
