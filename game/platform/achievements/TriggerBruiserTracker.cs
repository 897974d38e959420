using Voriz;

namespace KZ.Achievements;

/// <summary>How one bruiser stands with one <see cref="AchievementTrigger"/>.</summary>
public sealed class TriggerBruiserTracker(Actor bruiser, float startTime)
{
    public readonly Actor bruiserRef = bruiser;

    /// <summary>Seconds since it set the trigger off.</summary>
    public float lastTriggerTime = startTime;

    public bool achievementUnlocked;
}
