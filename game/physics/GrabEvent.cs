/// <summary>Lies on a body, and reports who grabs it.</summary>
public sealed class GrabEvent : Component
{
    readonly List<Joint> connectedJoints = [];

    /// <summary>Raised when a joint has taken hold of the body.</summary>
    public event Action<Joint>? OnGrab;

    /// <summary>The joints that hold the body at the moment.</summary>
    public List<Joint> ConnectedJoints
    {
        get
        {
            connectedJoints.RemoveAll(static joint => joint == null);
            return connectedJoints;
        }
    }

    public void Grab(Joint? connectedJoint)
    {
        if (connectedJoint == null) return;
        ConnectedJoints.Add(connectedJoint);
        OnGrab?.Invoke(connectedJoint);
    }
}
