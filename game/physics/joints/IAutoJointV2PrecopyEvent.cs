/// <summary>A component that must know when a copy takes the place of its object's joint.</summary>
public interface IAutoJointV2PrecopyEvent
{
    void OnAutoJointV2Precopy(Joint newJoint);
}
