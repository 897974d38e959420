/// <summary>A target group with its crew, and the members that are fading out.</summary>
public sealed class TargetGroupAndTrackingInfo(TargetGroup group, CMTrackingInfo trackingInfo)
{
    public readonly TargetGroup group = group;
    public readonly CMTrackingInfo trackingInfo = trackingInfo;

    /// <summary>The members that are fading out. All entries of such a transform count.</summary>
    public readonly HashSet<Transform> markedToRemove = [];

    public bool IsMarkedToRemove(int targetIndex) => Member(targetIndex).Live() is { } target && IsMarkedToRemove(target);
    public bool IsMarkedToRemove(Transform target) => markedToRemove.Contains(target);
    public void MarkToRemove(int targetIndex) => SetMarkedToRemove(targetIndex, true);

    public void SetMarkedToRemove(int targetIndex, bool markToRemove)
    {
        if (Member(targetIndex).Live() is not { } target) return;
        if (markToRemove) markedToRemove.Add(target);
        else markedToRemove.Remove(target);
    }

    public void RemoveMarkedToRemove(Transform target) => markedToRemove.Remove(target);

    /// <summary>The index of a transform among the members, or -1.</summary>
    public int IndexOf(Transform target)
    {
        for (var i = 0; i < group.Members.Length; i++)
            if (ReferenceEquals(group.Members[i].Transform, target)) return i;
        return -1;
    }

    Transform? Member(int index) => index >= 0 && index < group.Members.Length ? group.Members[index].Transform : null;
}
