/// <summary>Escalates a stage as a round drags on, at times drawn anew for each round. The stage's machinery reads the status.</summary>
public sealed class EscalationSystem : Component
{
    /// <summary>
    /// Order matters: OnFrame reaches the next stage by incrementing the value.
    /// </summary>
    public enum Escalation { none, minor, major, final }

    /// <summary>
    /// While false, the timer stands still too, so that time doesn't count towards a trigger.
    /// </summary>
    public bool canEscalate;

    /// <summary>Seconds since the start.</summary>
    public float timer;

    public Escalation status;

    /// <summary>
    /// With these defaults the ranges don't overlap (190 &lt; 220, 250 &lt; 270), so the drawn
    /// times ascend.
    /// </summary>
    public float minMinorTriggerTime = 150, maxMinorTriggerTime = 190;
    public float minMajorTriggerTime = 220, maxMajorTriggerTime = 250;
    public float minFinalTriggerTime = 270, maxFinalTriggerTime = 300;
    public float minorTriggerTime, majorTriggerTime, finalTriggerTime;

    protected override void OnStarted()
    {
        minorTriggerTime = Dice.Shared.Range(minMinorTriggerTime, maxMinorTriggerTime);
        majorTriggerTime = Dice.Shared.Range(minMajorTriggerTime, maxMajorTriggerTime);
        finalTriggerTime = Dice.Shared.Range(minFinalTriggerTime, maxFinalTriggerTime);
    }

    protected override void OnFrame()
    {
        if (!canEscalate || status == Escalation.final) return;
        timer += Clock.Delta;
        // Each time is measured on the same timer, which isn't reset between stages: with 160 and
        // 230 drawn, major follows minor after 70 seconds.
        var (due, line) = status switch
        {
            Escalation.none => (minorTriggerTime, "Minor Escalation"),
            Escalation.minor => (majorTriggerTime, "Major Escalation"),
            _ => (finalTriggerTime, "Final Escalation"),
        };
        if (timer < due) return;
        // At most one stage a frame, so overdue stages follow in successive frames.
        status++;
        Log.Info(line);
    }
}
