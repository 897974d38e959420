namespace Toybox;

/// <summary>The state that a control shows.</summary>
public enum ControlState { Normal, Highlighted, Pressed, Selected, Disabled }

/// <summary>How a control's graphic shows a change of state.</summary>
public enum Transition { None, Tint }

/// <summary>The base of controls: something that can be selected and pressed. Derived controls can override every handler.</summary>
public class Control : Component, ITakesMove, ITakesSelect, ITakesDeselect,
    ITakesPointerEnter, ITakesPointerExit, ITakesPointerDown, ITakesPointerUp
{
    const int MostLinks = 6;

    static readonly List<Control> Live = [];

    // Single fields instead of a record, so that a copied menu gets links between its own controls.
    [Authored] NavigationMode mode = NavigationMode.Automatic;
    [Authored] Control? left, up, right, down;

    ControlState shown = (ControlState)(-1);

    /// <summary>All enabled controls on active objects.</summary>
    public static IReadOnlyList<Control> All => Live;

    /// <summary>The control's own switch. A disabled control is greyed, but pointers still hit it.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Refresh();
        }
    } = true;

    /// <summary>Whether the control can be used: it and all groups above allow it.</summary>
    public bool IsInteractable => Interactable && ControlGroup.AllInteractive(GameObject);

    /// <summary>The graphic that shows the state.</summary>
    public Graphic? Target
    {
        get;
        set
        {
            field = value;
            Refresh(atOnce: true);
        }
    }

    /// <summary>How the graphic shows the state.</summary>
    public Transition Transition
    {
        get;
        set
        {
            field = value;
            Refresh(atOnce: true);
        }
    } = Transition.Tint;

    /// <summary>The tints for the states.</summary>
    public ControlColours Colours
    {
        get;
        set
        {
            field = value;
            Refresh(atOnce: true);
        }
    } = new();

    /// <summary>The controls that moves reach from here.</summary>
    public Navigation Navigation
    {
        get => new(mode, Linked(left), Linked(up), Linked(right), Linked(down));
        set => (mode, left, up, right, down) = value;
    }

    /// <summary>Whether the control is selected: moves and submits go to it.</summary>
    public bool IsSelected { get; private set; }
    /// <summary>Whether a button or finger that was pressed here is still held.</summary>
    public bool IsPressed { get; private protected set; }
    /// <summary>Whether a pointer is over the control.</summary>
    public bool IsHovered { get; private set; }

    /// <summary>The state to show: disabled comes first, then pressed, selected, highlighted.</summary>
    public ControlState State =>
        !IsInteractable ? ControlState.Disabled
        : IsPressed ? ControlState.Pressed
        : IsSelected ? ControlState.Selected
        : IsHovered ? ControlState.Highlighted
        : ControlState.Normal;

    /// <summary>Raised when the control shows another state; the flag says whether that happens without a fade.</summary>
    public event Action<ControlState, bool>? StateShown;

    /// <summary>Selects the control.</summary>
    public virtual void Select() => EventSystem.Current?.Select(GameObject);

    /// <summary>The control that a move in a direction reaches from here, or null.</summary>
    public Control? FindNext(MoveDirection direction)
    {
        if (direction == MoveDirection.None) return null;
        return mode switch
        {
            NavigationMode.Explicit => FindLinked(direction),
            NavigationMode.Automatic => FindNearest(direction),
            _ => null,
        };
    }

    /// <summary>Follows the explicit links in a direction, past controls that are inactive or disabled, six links at most.</summary>
    public Control? FindLinked(MoveDirection direction)
    {
        var at = this;
        for (var i = 0; i < MostLinks; i++)
        {
            at = at.Navigation[direction];
            if (at == null) return null;
            if (at.GameObject.Active && at.Interactable) return at;
        }
        return null;
    }

    /// <summary>The nearest usable control in a direction.</summary>
    public Control? FindNearest(MoveDirection direction)
    {
        if (OnScreen(null) is not { } own) return null;
        Control? best = null;
        var least = float.MaxValue;
        foreach (var other in Live)
        {
            if (ReferenceEquals(other, this) || other.mode == NavigationMode.None || other.OnScreen(this) is not { } rect) continue;
            if (DistanceTowards(own, rect, direction) is not { } way || way >= least || !other.IsInteractable) continue;
            best = other;
            least = way;
        }
        return best;
    }

    /// <summary>Moves the selection to the next control.</summary>
    public virtual void OnMove(MoveEvent e)
    {
        if (FindNext(e.Direction) is { } next) next.Select();
    }

    public virtual void OnSelect(InterfaceEvent e)
    {
        IsSelected = true;
        Refresh();
    }

    public virtual void OnDeselect(InterfaceEvent e)
    {
        IsSelected = false;
        Refresh();
    }

    public virtual void OnPointerEnter(PointerEvent e)
    {
        IsHovered = true;
        Refresh();
    }

    public virtual void OnPointerExit(PointerEvent e)
    {
        IsHovered = false;
        Refresh();
    }

    public virtual void OnPointerDown(PointerEvent e)
    {
        if (e.Button != PointerButton.Left) return;
        if (IsInteractable && mode != NavigationMode.None && e.System != null) e.System.Select(GameObject);
        IsPressed = true;
        Refresh();
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        if (e.Button != PointerButton.Left) return;
        IsPressed = false;
        Refresh();
    }

    /// <summary>Shows the state if it has changed.</summary>
    protected void Refresh(bool atOnce = false)
    {
        if (GameObject is null || !ActiveAndEnabled) return;
        var state = State;
        if (state == shown && !atOnce) return;
        shown = state;
        Show(state, atOnce);
        SafeCall.Raise(StateShown, state, atOnce);
    }

    /// <summary>Shows a state. The base class tints the graphic.</summary>
    protected virtual void Show(ControlState state, bool atOnce)
    {
        if (Transition != Transition.Tint || Target == null) return;
        Target.CrossFade(Colours.Of(state) * Colours.Multiplier, atOnce ? 0 : Colours.Fade, ignoreTimeScale: true, withAlpha: true);
    }

    protected override void OnEnabled()
    {
        Live.Add(this);
        if (Target == null && Get<Graphic>() is { } own) Target = own;
        IsSelected = EventSystem.Current is { } system && ReferenceEquals(system.Selected, GameObject);
        Refresh(atOnce: true);
    }

    protected override void OnDisabled()
    {
        Live.Remove(this);
        if (!GameObject.Active || GameObject.BeingDestroyed) EventSystem.Deselect(GameObject);
        IsSelected = IsPressed = IsHovered = false;
    }

    /// <summary>Updates the controls below a group that was enabled or disabled.</summary>
    internal static void GroupChanged(ControlGroup group)
    {
        // Listeners to a new state may enable or disable controls.
        for (var i = Live.Count - 1; i >= 0; i--)
            if (i < Live.Count && Live[i].Transform.IsBelow(group.Transform)) Live[i].Refresh();
    }

    internal static void Reset() => Live.Clear();

    static Control? Linked(Control? control) => control != null ? control : null;

    /// <summary>The visible part of the rectangle on the screen. Within a list, what is scrolled away counts as visible.</summary>
    Rect? OnScreen(Control? from)
    {
        if (Area is not { } area || area.Canvas is not { } canvas) return null;
        var eye = canvas.Eye;
        var (least, most) = Corners(area, eye);
        for (var at = from is null ? null : area.Parent; at is not null && !from!.Transform.IsBelow(at); at = at.Parent)
        {
            if (at is not RectArea box || at.GameObject.Get<Clip>() is not { Enabled: true }) continue;
            var (boxLeast, boxMost) = Corners(box, eye);
            least = Vector2.Max(least, boxLeast);
            most = Vector2.Min(most, boxMost);
            if (least.X >= most.X || least.Y >= most.Y) return null;
        }
        return new Rect(least, most - least);

        static (Vector2, Vector2) Corners(RectArea area, Camera? eye)
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            area.GetWorldCorners(corners);
            Vector2 least = new(float.MaxValue), most = new(float.MinValue);
            foreach (var corner in corners)
            {
                var on = eye is null ? corner : eye.WorldToScreen(corner);
                least = Vector2.Min(least, new Vector2(on.X, on.Y));
                most = Vector2.Max(most, new Vector2(on.X, on.Y));
            }
            return (least, most);
        }
    }

    /// <summary>The distance to a rectangle in a direction; null when it is not on that side. Sideways gaps count three times.</summary>
    static float? DistanceTowards(Rect from, Rect to, MoveDirection direction)
    {
        var sideways = direction is MoveDirection.Left or MoveDirection.Right;
        var (fromLeast, fromMost, toLeast, toMost) = sideways
            ? (from.X, from.Max.X, to.X, to.Max.X)
            : (from.Y, from.Max.Y, to.Y, to.Max.Y);
        if (direction is MoveDirection.Left or MoveDirection.Down) (fromLeast, fromMost, toLeast, toMost) = (-fromMost, -fromLeast, -toMost, -toLeast);
        var ahead = toLeast - fromMost;
        // Neighbours may overlap slightly.
        if (ahead < -0.3f * Math.Min(fromMost - fromLeast, toMost - toLeast)) return null;
        var gap = sideways
            ? Math.Max(0, Math.Max(to.Y - from.Max.Y, from.Y - to.Max.Y))
            : Math.Max(0, Math.Max(to.X - from.Max.X, from.X - to.Max.X));
        // A control that is further aside than ahead is reached by the other direction.
        if (gap > Math.Max(0, ahead) + 4) return null;
        var shift = sideways ? MathF.Abs(to.Centre.Y - from.Centre.Y) : MathF.Abs(to.Centre.X - from.Centre.X);
        return Math.Max(0, ahead) + gap * 3 + shift * 0.1f;
    }
}
