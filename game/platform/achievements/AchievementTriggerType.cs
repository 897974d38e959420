namespace KZ.Achievements;

/// <summary>What a trigger volume listens for, and at which moment.</summary>
public enum AchievementTriggerType
{
    OnAnythingEnter, OnAnythingHold, OnAnythingExit,
    OnAnyBruiserPartEnter, OnAnyBruiserPartHold, OnAnyBruiserPartExit,
    OnSpecificBruiserPartEnter, OnSpecificBruiserPartHold, OnSpecificBruiserPartExit,
    OnSpecificItemEnter, OnSpecificItemHold, OnSpecificItemExit,
}
