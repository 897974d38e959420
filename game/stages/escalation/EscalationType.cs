namespace KZ.Game.Escalation;

/// <summary>Severity of an escalation. It decides in which modes the escalation takes part, not when it fires.</summary>
public enum EscalationType { Minor, Major, Final }
