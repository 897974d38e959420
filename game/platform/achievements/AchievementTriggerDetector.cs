using Voriz;

namespace KZ.Achievements;

/// <summary>Awards an achievement to a bruiser that fires enough triggers while the earlier ones are still active.</summary>
public sealed class AchievementTriggerDetector : AchievementManager
{
    public AchievementTrigger[] TriggerRequirements = [];

    /// <summary>
    /// Whether the order matters: each trigger fires only while the one before it is active, and only the last one completes the detector.
    /// </summary>
    public bool OrderImportant;

    /// <summary>The number of triggers that must be active when one fires that can complete the detector.</summary>
    public int ElementTriggerReqNum = 1;

    public List<PostCondition> PostTriggerConditions = [];

    protected override List<PostCondition> PostConditions => PostTriggerConditions;
    protected override LogLV.LogType Level => LogLV.LogType.LogWarning;

    /// <summary>Whether a trigger may fire now, which depends on the order.</summary>
    public bool CheckAllowedTrigger(AchievementTrigger trigger, Actor? bruiserRef)
    {
        if (!OrderImportant) return true;
        var index = Array.IndexOf(TriggerRequirements, trigger);
        if (index < 0) LogLV.LogFormatW("Achievement trigger tried to trigger on a detector it was not part of!");
        return index == 0 || index > 0 && IsActive(TriggerRequirements[index - 1], bruiserRef);
    }

    /// <summary>Checks whether enough triggers are active, and if so concludes the feat.</summary>
    public bool OnFinalConditionComplete(Actor? bruiserRef)
    {
        if (TriggerRequirements.Count(trigger => IsActive(trigger, bruiserRef)) < ElementTriggerReqNum) return false;
        Conclude(bruiserRef);
        return true;
    }

    /// <summary>Like the base method, but lets the bruiser try again after a failure.</summary>
    public override void ReceivePostConditionStatus(bool status, Actor? bruiserRef)
    {
        base.ReceivePostConditionStatus(status, bruiserRef);
        if (status) return;
        Log.Info("Post failed");
        foreach (var trigger in TriggerRequirements) trigger.AlertBruiserFailed(bruiserRef);
    }

    protected override void Watch()
    {
        foreach (var trigger in TriggerRequirements) trigger.Init(this, isLast: !OrderImportant || trigger == TriggerRequirements[^1]);
    }

    protected override void OnFrame()
    {
        foreach (var trigger in TriggerRequirements) trigger.Advance();
    }

    protected override void OnDestroyed()
    {
        foreach (var trigger in TriggerRequirements) trigger.CleanUp();
    }

    static bool IsActive(AchievementTrigger trigger, Actor? bruiser) => bruiser != null ? trigger.IsActive(bruiser) : trigger.IsActive();
}
