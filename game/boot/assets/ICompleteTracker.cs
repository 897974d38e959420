namespace KZ.Data.Loading;

/// <summary>Work that is under way and ends well or badly.</summary>
public interface ICompleteTracker
{
    /// <summary>The work has ended, with success or not.</summary>
    bool IsDone { get; }

    AssetStatus Status { get; }

    /// <summary>From 0 to 1.</summary>
    float PercentComplete { get; }
}
