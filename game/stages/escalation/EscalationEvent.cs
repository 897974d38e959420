namespace KZ.Game.Escalation;

/// <summary>The operations of a stage that an escalation sets off.</summary>
public sealed class EscalationEvent : Bindable
{
    /// <summary>For tools.</summary>
    public string escalationClassTypeName = "";
}
