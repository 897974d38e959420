/// <summary>Whose members a target group shows.</summary>
public sealed class CMTrackingInfo : Component
{
    public enum trackType { Crew, AllLiving, All }

    /// <summary>The crew id of the group that holds everybody who lives.</summary>
    public const int AllLivingID = 100;

    public trackType TrackingType;

    /// <summary>The crew, 100 for all who live, -1 while the group is free.</summary>
    public int CrewID = -1;

    public bool AllowRefresh = true;
}
