/// <summary>Bends gravity into a gusting wind, which grows with the stage's <see cref="EscalationSystem"/>.</summary>
public sealed class WindEscalation : Component
{
    public EscalationSystem? escalationSystem;

    /// <summary>Metres a second squared, at each level. Half as much lifts.</summary>
    public float defaultWindModifier = 1, minorWindModifier = 2.5f, majorWindModifier = 5, finalWindModifier = 10;

    /// <summary>The wind turns at a steady pace, drawn once from between these seconds.</summary>
    public float minWindChangeDelay, maxWindChangeDelay;

    /// <summary>Level; each of its two parts is between -1 and 1.</summary>
    public Vector3 windDirection;

    Vector3 gravity, bent;

    /// <summary>The modifier of the present level; null where there is none.</summary>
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
        gravity = bent = Physics.Gravity;
        Repeat(ChangeWindDirection, 0, Dice.Shared.Range(minWindChangeDelay, maxWindChangeDelay));
    }

    protected override void OnFrame()
    {
        if (Modifier is { } wind) Physics.Gravity = bent = gravity + (windDirection + Vector3.UnitY / 2) * wind + Dice.Shared.InSphere();
    }

    protected override void OnDisabled()
    {
        // Unless the next scene has set its own already.
        if (Physics.Gravity == bent) Physics.Gravity = gravity;
    }
}
