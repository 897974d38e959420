namespace KZ.UI.Widgets;

/// <summary>A panel that remembers its selected control, and finds the next usable one when that has gone.</summary>
public sealed class SelectLastSelectable : Component, IMenuActivate
{
    public Control? DefaultSelectable;

    /// <summary>Where Cancel leads from every control of the panel, if anywhere.</summary>
    public Control? DefaultCancel;

    public MoveDirection DefaultSearchDirection = MoveDirection.Down;
    public List<Control> SelectableList = [];
    public bool GenerateChildrenOnAwake = true, OnlyGenerateActive;

    /// <summary>Links the controls up and down in a ring when the list is made.</summary>
    public bool SetMovementOnGenerate;

    Control? _lastSelected;

    public void ActivateMenu(bool defaultSelection)
    {
        GameObject.SetActive(true);
        if (defaultSelection) SelectDefault();
        else Select();
    }

    public void Select() => (_lastSelected == null ? DefaultSelectable : UsableFrom(_lastSelected)).Live()?.Select();

    public void SelectDefault() => (UsableFrom(DefaultSelectable).Live() ?? SelectableList.Find(CheckSelectableStatus)).Live()?.Select();

    public void Set(Control? selectable) => _lastSelected = selectable;

    public void GenerateSelectableList()
    {
        SelectableList = GetAllInChildren<Control>(inactive: !OnlyGenerateActive);
        if (!SetMovementOnGenerate) return;
        var count = SelectableList.Count;
        for (var i = 0; i < count; i++)
            SelectableList[i].Navigation =
                SelectableList[i].Navigation with { Up = SelectableList[(i + count - 1) % count], Down = SelectableList[(i + 1) % count] };
    }

    public bool PartOfMenu(GameObject? item) => SelectableList.Exists(control => control != null && control.GameObject == item);

    /// <summary>Whether a control could be used if its panel were showing.</summary>
    public static bool CheckSelectableStatus(Control? selectable) =>
        selectable != null && selectable.Enabled && selectable.GameObject.ActiveSelf && selectable.Interactable;

    /// <summary>Walks along the links to the first usable control; null at a dead end or in a loop.</summary>
    public static Control? FindNextActiveSelectable(
        Control selectable, MoveDirection moveDirection, Control? originalSelectable = null, bool isFirstCall = true)
    {
        if (!isFirstCall && selectable == originalSelectable) return null;
        HashSet<Control> visited = [selectable, originalSelectable.Live() ?? selectable];
        while ((GetSelectableFormMoveDir(selectable, moveDirection).Live() ?? TryGetSelectableEachDir(selectable)).Live() is { } next)
        {
            if (CheckSelectableStatus(next)) return next;
            if (!visited.Add(next)) break;
            selectable = next;
        }
        return null;
    }

    public static Control? GetSelectableFormMoveDir(Control? selectable, MoveDirection moveDirection) =>
        selectable.Live()?.Navigation[moveDirection];

    /// <summary>The first link there is: down, up, left or right.</summary>
    public static Control? TryGetSelectableEachDir(Control selectable)
    {
        var links = selectable.Navigation;
        return links.Down.Live() ?? links.Up.Live() ?? links.Left.Live() ?? links.Right.Live();
    }

    protected override void OnCreated()
    {
        if (GenerateChildrenOnAwake) GenerateSelectableList();
        if (DefaultCancel == null) return;
        foreach (var control in SelectableList)
            if (control != null && control.Get<OnCancelSelect>() == null) control.GameObject.Add<OnCancelSelect>().Selectable = DefaultCancel;
    }

    protected override void OnStarted()
    {
        foreach (var control in SelectableList)
            if (control != null) EventTrigger.On(control.GameObject).Add(EventKind.Select, _ => Set(control));
    }

    Control? UsableFrom(Control? start) =>
        start == null || CheckSelectableStatus(start) ? start : FindNextActiveSelectable(start, DefaultSearchDirection);
}
