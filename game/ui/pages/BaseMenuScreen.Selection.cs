namespace KZ.UI.Menu;

// The selection of a page: the control that it selects, and the one that it remembers.
public partial class BaseMenuScreen
{
    public Control? defaultSelection;

    /// <summary>Selected if the default control is disabled.</summary>
    public Control? defaultSelectionFallback;

    /// <summary>The control that was selected when the page last lost the focus.</summary>
    public Control? previousSelection;

    /// <summary>Selects a control whenever the page gets the focus.</summary>
    public bool _selectOnEnable = true;

    /// <summary>Whether the page has selected a control.</summary>
    public bool SelectionActive { get; set; }

    public void SelectDefault(bool lastSelect)
    {
        var candidate = lastSelect ? previousSelection : null;
        if (candidate == null && defaultSelection != null) candidate = IsOn(defaultSelection) ? defaultSelection : defaultSelectionFallback;
        if (!GameObject.Active) return;
        if (!IsOn(candidate)) candidate = FirstOnFromDefault();
        if (candidate != null) Select(candidate);
    }

    /// <summary>Selects a control, or clears the selection if it is null.</summary>
    public void Select(Control? control)
    {
        SelectionActive = control != null;
        if (control == null) KZUIInputHandler.Current.Live()?.ForceDeselect();
        else if (control.ActiveAndEnabled) control.Select();
    }

    public void Deselect() => Select(null);

    public void UpdateLastSelected()
    {
        if (!SelectionActive || _currentController == null) return;
        var selected = _currentController.EventSystemRef.Live()?.Selected;
        // The button of a dialog must not be remembered.
        if (selected == null || selected.GetInParents<Core.UI.ModalHandler>() == null) previousSelection = selected.Live()?.Get<Control>();
    }

    static bool IsOn(Control? control) => control != null && control.ActiveAndEnabled;

    // The links may form a loop that doesn't lead back to the start.
    Control? FirstOnFromDefault()
    {
        var visited = new HashSet<Control>();
        for (var control = defaultSelection; control != null && visited.Add(control); control = control.Navigation.Down)
            if (control.ActiveAndEnabled) return control;
        return null;
    }
}
