namespace KZ.Stages.Train;

/// <summary>A waypoint on a piece of the railway line.</summary>
public sealed class TrackNode : Component
{
    public Transform TargetLoc => Transform;
    public TrackNode? NextPoint { get; set; }

    /// <summary>Radius within which the waypoint counts as reached.</summary>
    public new float Area { get; set; } = 0.5f;
}
