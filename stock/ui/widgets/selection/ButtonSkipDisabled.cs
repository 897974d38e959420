namespace KZ.UI.Widgets;

/// <summary>Takes over a control's links, and jumps over neighbours that are hidden or not interactable.</summary>
/// <remarks>A jump goes on only through neighbours that carry this component too.</remarks>
public sealed class ButtonSkipDisabled : Component, ITakesMove, ITakesSelect
{
    /// <summary>The button on its object, unless another control is named.</summary>
    public Control? _selectableItem;

    /// <summary>Hands a move that leads nowhere to the other move handlers of the object.</summary>
    public bool _doEvent;

    /// <summary>The most controls that one search visits.</summary>
    public int _maxRecurseCount = 50;

    /// <summary>Where the selection goes on to when this control is selected while it is not available.</summary>
    public MoveDirection _selectedFallbackDirection = MoveDirection.Down;

    readonly ButtonSkipDisabled?[] _otherSelectablesCach = new ButtonSkipDisabled?[(int)MoveDirection.None + 1];
    List<ITakesMove> _moveEffecter = [];
    bool _setup;

    public Control? SelectableItem
    {
        get
        {
            Setup();
            if (_selectableItem == null) LogLV.LogFormatW("[ButtonSkipDisabled] Failed to find Button but has setup!");
            return _selectableItem;
        }
    }

    /// <summary>The control's links; once it is set up they are changed here, not on the control.</summary>
    public Navigation navigation
    {
        get;
        set
        {
            field = value with { Mode = NavigationMode.Explicit };
            for (var direction = MoveDirection.Left; direction < MoveDirection.None; direction++)
                _otherSelectablesCach[(int)direction] = value[direction].Live()?.Get<ButtonSkipDisabled>();
        }
    }

    public void Setup()
    {
        if (_setup) return;
        _setup = true;
        _selectableItem = _selectableItem.Live() ?? Get<Button>();
        if (_selectableItem == null) return;
        navigation = _selectableItem.Navigation;
        _selectableItem.Navigation = new Navigation(NavigationMode.None);
        if (_doEvent) _moveEffecter = GetAll<ITakesMove>().FindAll(handler => !ReferenceEquals(handler, this));
    }

    public void TryToSelect()
    {
        if (ActiveAndInteractable()) SelectableItem!.Select();
        else SelectFallback();
    }

    public void SelectFallback() => GetAvalibleButtonOrCallEffect(_selectedFallbackDirection, null, _maxRecurseCount).Live()?.Select();

    public bool ActiveAndInteractable() => ActiveAndInteractable(SelectableItem);

    public static bool ActiveAndInteractable(Control? selectable) => selectable != null && selectable.GameObject.Active && selectable.Interactable;

    public Control? GetNextSelectable(MoveDirection direction) => navigation[direction];

    public ButtonSkipDisabled? GetNextSelectableSkipComponent(MoveDirection direction) => _otherSelectablesCach[(int)direction];

    /// <summary>The next available control in a direction, or null. At a dead end the handlers of the last control get the move.</summary>
    public Control? GetAvalibleButtonOrCallEffect(MoveDirection direction, MoveEvent? eventData, int recalls)
    {
        for (var at = this; recalls-- > 0 && at != null && at.SelectableItem != null; at = at.GetNextSelectableSkipComponent(direction))
        {
            var next = at.GetNextSelectable(direction);
            if (ActiveAndInteractable(next)) return next;
            if (next != null) continue;
            foreach (var handler in at._moveEffecter) handler.OnMove(eventData ?? new MoveEvent(EventSystem.Current, direction));
            break;
        }
        return null;
    }

    public void OnMove(MoveEvent e) => GetAvalibleButtonOrCallEffect(e.Direction, e, _maxRecurseCount).Live()?.Select();

    public void OnSelect(InterfaceEvent e)
    {
        if (!ActiveAndInteractable()) SelectFallback();
    }

    protected override void OnStarted() => Setup();
}
