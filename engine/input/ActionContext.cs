namespace Toybox;

/// <summary>Where an action or one of its interactions stands.</summary>
public enum ActionPhase { Started, Performed, Canceled }

/// <summary>How a control must be moved; an action without any is simply pressed or moved.</summary>
public enum Interaction { None, Press, MultiTap }

/// <summary>What happened to an action.</summary>
public readonly record struct ActionContext(InputAction Action, ActionPhase Phase, Interaction Interaction)
{
    public ActionMap Map => Action.Map;
}
