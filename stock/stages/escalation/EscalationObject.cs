namespace KZ.Game.Escalation;

/// <summary>Describes an escalation for tools; it does nothing in the game.</summary>
public sealed class EscalationObject : Component
{
    public List<EscalationEvent> onActives = [];
    public EscalationType escalationType;
    public string friendlyEscalationName = "";
}
