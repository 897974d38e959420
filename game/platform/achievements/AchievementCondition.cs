namespace KZ.Achievements;

/// <summary>Something that a detector can wait for.</summary>
public abstract class AchievementCondition
{
    public virtual void Initialise(AchievementManager manager) { }
}
