/// <summary>Marks a piece of a wheel's frame. It does nothing by itself.</summary>
public sealed class WheelFrame : Component
{
    /// <summary>The joint to the previous piece of the frame, and the joint by which the next one hangs on this.</summary>
    public Joint? _connectingTo, _connectedFrom;

    public void FindConnected()
    {
        _connectingTo = Get<Joint>();
        _connectedFrom = Find.All<Joint>()
            .FindLast(joint => joint.Get<WheelFrame>() != null && joint.Connected != null && joint.Connected.GameObject == GameObject);
    }
}
