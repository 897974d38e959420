/// <summary>The frame of a big wheel: tells each breakable piece below it which joints hold it, and which it holds.</summary>
public sealed class Wheel : Component
{
    public void FindJointsForBreakablePieces()
    {
        // In a session the synced pieces are still inactive when their frame wakes.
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
