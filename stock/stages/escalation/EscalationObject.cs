namespace KZ.Game.Escalation;

/// <summary>Description of an escalation for tools. Does nothing in the game.</summary>
public sealed class EscalationObject : Component
{
    public List<EscalationEvent> onActives = [];
    public EscalationType escalationType;
    public string friendlyEscalationName = "";
}
