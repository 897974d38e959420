using Voriz;

namespace KZ.Achievements;

/// <summary>The progress of one bruiser with one <see cref="AchievementTrigger"/>.</summary>
public sealed class TriggerBruiserTracker(Actor bruiser, float startTime)
{
    public readonly Actor bruiserRef = bruiser;

    /// <summary>Seconds since the bruiser fired the trigger.</summary>
    public float lastTriggerTime = startTime;

    public bool achievementUnlocked;
}
