namespace KZ.Game.Escalation;

/// <summary>The event of an escalation, to which a stage binds its operations.</summary>
public sealed class EscalationEvent : Bindable
{
    /// <summary>Stored for tools; the game does not read it.</summary>
    public string escalationClassTypeName = "";
}
