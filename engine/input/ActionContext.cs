namespace Toybox;

/// <summary>The phase of an action or of one of its interactions.</summary>
public enum ActionPhase { Started, Performed, Canceled }

/// <summary>How a control must be moved to perform an action; without an interaction any press or move counts.</summary>
public enum Interaction { None, Press, MultiTap }

/// <summary>A change of an action's phase, with the interaction that caused it.</summary>
public readonly record struct ActionContext(InputAction Action, ActionPhase Phase, Interaction Interaction)
{
    public ActionMap Map => Action.Map;
}
