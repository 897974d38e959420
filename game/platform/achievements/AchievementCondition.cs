namespace KZ.Achievements;

/// <summary>A condition that a detector can wait for.</summary>
public abstract class AchievementCondition
{
    public virtual void Initialise(AchievementManager manager) { }
}
