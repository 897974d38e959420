/// <summary>Says which crew a target group belongs to.</summary>
public sealed class CMTrackingInfo : Component
{
    public enum trackType { Crew, AllLiving, All }

    /// <summary>The crew id of the group that holds all living bruisers.</summary>
    public const int AllLivingID = 100;

    public trackType TrackingType;

    /// <summary>The id of the crew, 100 for the group of all living bruisers, and -1 while the group is free.</summary>
    public int CrewID = -1;

    public bool AllowRefresh = true;
}
