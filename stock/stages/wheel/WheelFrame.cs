/// <summary>Marks a piece of a wheel's frame. It does nothing by itself.</summary>
public sealed class WheelFrame : Component
{
    /// <summary>Its own joint, and that of the frame piece which hangs on it.</summary>
    public Joint? _connectingTo, _connectedFrom;

    public void FindConnected()
    {
        _connectingTo = Get<Joint>();
        _connectedFrom = Find.All<Joint>()
            .FindLast(joint => joint.Get<WheelFrame>() != null && joint.Connected != null && joint.Connected.GameObject == GameObject);
    }
}
