/*
 * Counts completed break groups: Watch hands this detector to each CompositeBreak, which calls
 * back AlertGroupCompleted, and the call that reaches the required number passes its bruiser to
 * the base class's Conclude.
 */
using Voriz;

namespace KZ.Achievements;

/// <summary>Awards an achievement, once, to the bruiser that completes the required number of groups of breakable things.</summary>
public sealed class AchievementBreakDetector : AchievementManager
{
    public CompositeBreak[] ReferencedBreakDetectGroups = [];
    public int GroupCompletionsRequired;
    public List<PostCondition> PostBreakConditions = [];

    int _numGroupCompleted;
    bool _groupCompleted;

    protected override List<PostCondition> PostConditions => PostBreakConditions;
    protected override LogLV.LogType Level => LogLV.LogType.LogInfo;

    public void AlertGroupCompleted(CompositeBreak composite, Actor? breakingBruiser)
    {
        // The tests run in order, so a group outside the array does not raise the count. With
        // GroupCompletionsRequired at 2, the first call counts 1 and returns, and the second
        // concludes.
        if (_groupCompleted || !ReferencedBreakDetectGroups.Contains(composite) || ++_numGroupCompleted < GroupCompletionsRequired) return;
        _groupCompleted = true;
        Conclude(breakingBruiser);
    }

    protected override void Watch()
    {
        foreach (var group in ReferencedBreakDetectGroups) group.Initialise(this);
    }
}
