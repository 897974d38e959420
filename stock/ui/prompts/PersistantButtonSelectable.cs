namespace KZ.UI;

/// <summary>A prompt with its action, for as long as the control on its object is selected.</summary>
public sealed class PersistantButtonSelectable : PersistantButtonListener
{
    bool _selected;

    public override void OnPress()
    {
        _currentTimer = _cooldownTimer;
        base.OnPress();
    }

    protected override void OnCreated()
    {
        var events = EventTrigger.On(GameObject);
        events.Add(EventKind.Select, _ => OnSelect());
        events.Add(EventKind.Deselect, _ => OnDeselect());
    }

    protected override void OnFrame()
    {
        if (_selected) Listen();
    }

    // A control that is switched off is not told that it has lost the selection.
    protected override void OnDisabled() => OnDeselect();

    void OnSelect()
    {
        if (!Enabled) return;
        (_currentTimer, _selected) = (_cooldownTimer, true);
        ShowPrompt();
    }

    void OnDeselect()
    {
        if (_selected) HidePrompt();
        _selected = false;
    }
}
