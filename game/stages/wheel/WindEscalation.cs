/// <summary>Simulates a gusting wind by changing gravity. The wind grows with the stage's <see cref="EscalationSystem"/>.</summary>
public sealed class WindEscalation : Component
{
    public EscalationSystem? escalationSystem;

    /// <summary>Strength of the wind in metres a second squared, for each level. Half of it acts upwards.</summary>
    public float defaultWindModifier = 1, minorWindModifier = 2.5f, majorWindModifier = 5, finalWindModifier = 10;

    /// <summary>Range of the interval between changes of direction, in seconds. The interval is drawn once.</summary>
    public float minWindChangeDelay, maxWindChangeDelay;

    /// <summary>Horizontal direction, with components between -1 and 1.</summary>
    public Vector3 windDirection;

    Vector3 gravity, windyGravity;

    /// <summary>Strength of the wind at the current level; null without one.</summary>
    public float? Modifier => escalationSystem.Live()?.status switch
    {
        EscalationSystem.Escalation.none => defaultWindModifier,
        EscalationSystem.Escalation.minor => minorWindModifier,
        EscalationSystem.Escalation.major => majorWindModifier,
        EscalationSystem.Escalation.final => finalWindModifier,
        _ => null,
    };

    public void ChangeWindDirection() => windDirection = new Vector3(Dice.Shared.Range(-1f, 1f), 0, Dice.Shared.Range(-1f, 1f));

    protected override void OnStarted()
    {
        gravity = windyGravity = Physics.Gravity;
        Repeat(ChangeWindDirection, 0, Dice.Shared.Range(minWindChangeDelay, maxWindChangeDelay));
    }

    protected override void OnFrame()
    {
        if (Modifier is not { } wind) return;
        Physics.Gravity = windyGravity = gravity + (windDirection + Vector3.UnitY / 2) * wind + Dice.Shared.InSphere();
    }

    protected override void OnDisabled()
    {
        // The next scene may have set its own gravity already.
        if (Physics.Gravity == windyGravity) Physics.Gravity = gravity;
    }
}
