namespace KZ.UI.Menu;

// Which control a page selects, and which it remembers.
public partial class BaseMenuScreen
{
    public Control? defaultSelection;

    /// <summary>Taken while the default is switched off.</summary>
    public Control? defaultSelectionFallback;

    /// <summary>What was selected when the page last lost the focus.</summary>
    public Control? previousSelection;

    /// <summary>Selects a control whenever the page gets the focus.</summary>
    public bool _selectOnEnable = true;

    /// <summary>The page has selected a control and has not been told to let it go.</summary>
    public bool SelectionActive { get; set; }

    public void SelectDefault(bool lastSelect)
    {
        var candidate = lastSelect ? previousSelection : null;
        if (candidate == null && defaultSelection != null) candidate = IsOn(defaultSelection) ? defaultSelection : defaultSelectionFallback;
        if (!GameObject.Active) return;
        if (!IsOn(candidate)) candidate = FirstOnFromDefault();
        if (candidate != null) Select(candidate);
    }

    /// <summary>Selects a control, or with null nothing.</summary>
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
        // A dialog's button is nothing to come back to.
        if (selected == null || selected.GetInParents<Core.UI.ModalHandler>() == null) previousSelection = selected.Live()?.Get<Control>();
    }

    static bool IsOn(Control? control) => control != null && control.ActiveAndEnabled;

    // The links may run in a ring that does not lead back to the start.
    Control? FirstOnFromDefault()
    {
        var visited = new HashSet<Control>();
        for (var control = defaultSelection; control != null && visited.Add(control); control = control.Navigation.Down)
            if (control.ActiveAndEnabled) return control;
        return null;
    }
}
