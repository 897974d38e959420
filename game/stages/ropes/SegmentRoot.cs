/// <summary>Marks the topmost object of one segment of a built rope.</summary>
public sealed class SegmentRoot : Component;
