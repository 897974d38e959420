namespace KZ.Data.Loading;

/// <summary>The progress of a load.</summary>
public interface ICompleteTracker
{
    /// <summary>Whether the load has ended, successfully or not.</summary>
    bool IsDone { get; }

    AssetStatus Status { get; }

    /// <summary>Progress from 0 to 1.</summary>
    float PercentComplete { get; }
}
