namespace KZ.Game.Escalation;

/// <summary>How grave an escalation is. It decides in which modes one takes part, not when it fires.</summary>
public enum EscalationType { Minor, Major, Final }
