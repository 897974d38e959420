/*
 * Sorts trigger types by moment and by target, which AchievementTrigger uses to choose the
 * callbacks it attaches and whether it tracks bruisers.
 */
using Voriz;
using static KZ.Achievements.AchievementTriggerType;

namespace KZ.Achievements;

/// <summary>Classifies trigger types by their moment and by what they listen for.</summary>
public static class AchievementUtils
{
    public static bool TriggerTypeIsEnter(this AchievementTriggerType type) =>
        type is OnAnythingEnter or OnAnyBruiserPartEnter or OnSpecificBruiserPartEnter or OnSpecificItemEnter;

    public static bool TriggerTypeIsHold(this AchievementTriggerType type) =>
        type is OnAnythingHold or OnAnyBruiserPartHold or OnSpecificBruiserPartHold or OnSpecificItemHold;

    public static bool TriggerTypeIsExit(this AchievementTriggerType type) =>
        type is OnAnythingExit or OnAnyBruiserPartExit or OnSpecificBruiserPartExit or OnSpecificItemExit;

    /// <summary>
    /// The range tests here and below depend on the declaration order in AchievementTriggerType,
    /// where the members of one target stand together. Moving or inserting a member there can
    /// change their results without a compile error.
    /// </summary>
    public static bool TriggerTypeIsSpecificItem(this AchievementTriggerType type) => type is >= OnSpecificItemEnter and <= OnSpecificItemExit;
    /// <summary>
    /// Spans two targets, any part and specific parts: the values 3 to 8 match, while 0 to 2
    /// (anything) and 9 to 11 (specific item) do not.
    /// </summary>
    public static bool TriggerTypeIsBruiser(this AchievementTriggerType type) => type is >= OnAnyBruiserPartEnter and <= OnSpecificBruiserPartExit;
    public static bool TriggerTypeIsAnyBruiserPart(this AchievementTriggerType type) => type is >= OnAnyBruiserPartEnter and <= OnAnyBruiserPartExit;

    /// <summary>The body parts that a bruiser type listens for: any, or the specific ones.</summary>
    public static BodyEnum[] ListenedParts(this AchievementTriggerType type, BodyEnum[] specific) =>
        type.TriggerTypeIsAnyBruiserPart() ? [BodyEnum.Any] : specific;
}
