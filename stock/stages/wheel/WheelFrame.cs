/// <summary>Marks a piece of a wheel's frame. Has no behaviour of its own.</summary>
public sealed class WheelFrame : Component
{
    /// <summary>Joint to the previous piece of the frame, and joint from the next piece to this one.</summary>
    public Joint? _connectingTo, _connectedFrom;

    public void FindConnected()
    {
        _connectingTo = Get<Joint>();
        _connectedFrom = Find.All<Joint>()
            .FindLast(joint => joint.Get<WheelFrame>() != null && joint.Connected != null && joint.Connected.GameObject == GameObject);
    }
}
