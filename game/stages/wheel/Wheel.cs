/// <summary>Frame of a big wheel, which tells each breakable piece below it which joints are attached to the piece.</summary>
public sealed class Wheel : Component
{
    public void FindJointsForBreakablePieces()
    {
        // In a network session the synced pieces are still inactive when the frame is attached.
        foreach (var joint in GetAllInChildren<Joint>(inactive: true))
        {
            Register(joint, joint.Get<RandomBreak>());
            Register(joint, joint.Connected.Live()?.Get<RandomBreak>());
        }
    }

    protected override void OnAttached() => FindJointsForBreakablePieces();

    static void Register(Joint joint, RandomBreak? piece)
    {
        if (piece != null && !piece.ConnectedJoints.Contains(joint)) piece.ConnectedJoints.Add(joint);
    }
}
