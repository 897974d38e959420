namespace KZ.Achievements;

/// <summary>The things that a trigger volume can listen for, each at the moment when it enters, stays or leaves.</summary>
public enum AchievementTriggerType
{
    OnAnythingEnter, OnAnythingHold, OnAnythingExit,
    OnAnyBruiserPartEnter, OnAnyBruiserPartHold, OnAnyBruiserPartExit,
    OnSpecificBruiserPartEnter, OnSpecificBruiserPartHold, OnSpecificBruiserPartExit,
    OnSpecificItemEnter, OnSpecificItemHold, OnSpecificItemExit,
}
