namespace Toybox;

/// <summary>What a control shows.</summary>
public enum ControlState { Normal, Highlighted, Pressed, Selected, Disabled }

/// <summary>What a control does to its graphic when its state changes.</summary>
public enum Transition { None, Tint }

/// <summary>Something that can be selected and pressed. Derived controls may replace every handler.</summary>
public class Control : Component, ITakesMove, ITakesSelect, ITakesDeselect,
    ITakesPointerEnter, ITakesPointerExit, ITakesPointerDown, ITakesPointerUp
{
    const int MostLinks = 6;

    static readonly List<Control> Live = [];

    // Single fields, so that a copied menu has links of its own.
    [Authored] NavigationMode mode = NavigationMode.Automatic;
    [Authored] Control? left, up, right, down;

    ControlState shown = (ControlState)(-1);

    /// <summary>All switched-on controls on active objects.</summary>
    public static IReadOnlyList<Control> All => Live;

    /// <summary>The control's own switch. Greyed, it still takes its hits.</summary>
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

    /// <summary>Whether the control can be used: its own switch and those of all groups above.</summary>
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

    /// <summary>The tints of the states.</summary>
    public ControlColours Colours
    {
        get;
        set
        {
            field = value;
            Refresh(atOnce: true);
        }
    } = new();

    /// <summary>Where moves lead from here.</summary>
    public Navigation Navigation
    {
        get => new(mode, Linked(left), Linked(up), Linked(right), Linked(down));
        set => (mode, left, up, right, down) = value;
    }

    /// <summary>Moves and submits go to this control.</summary>
    public bool IsSelected { get; private set; }
    /// <summary>A button or finger that went down here is still held.</summary>
    public bool IsPressed { get; private protected set; }
    /// <summary>A pointer is on the control.</summary>
    public bool IsHovered { get; private set; }

    /// <summary>What the control shows: disabled wins, then pressed, selected, highlighted.</summary>
    public ControlState State =>
        !IsInteractable ? ControlState.Disabled
        : IsPressed ? ControlState.Pressed
        : IsSelected ? ControlState.Selected
        : IsHovered ? ControlState.Highlighted
        : ControlState.Normal;

    /// <summary>The tint of the present state.</summary>
    public Colour StateColour => Colours.Of(State) * Colours.Multiplier;

    /// <summary>Raised when the control shows another state, with whether it does so without a fade.</summary>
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

    /// <summary>Follows the links in one direction, past what is switched off or greyed; six links at the most.</summary>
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

    /// <summary>The nearest usable control that lies on one side of this one.</summary>
    public Control? FindNearest(MoveDirection direction)
    {
        if (OnScreen(null) is not { } own) return null;
        Control? best = null;
        var least = float.MaxValue;
        foreach (var other in Live)
        {
            if (ReferenceEquals(other, this) || other.mode == NavigationMode.None || other.OnScreen(this) is not { } rect) continue;
            if (Way(own, rect, direction) is not { } way || way >= least || !other.IsInteractable) continue;
            best = other;
            least = way;
        }
        return best;
    }

    /// <summary>Passes the selection on.</summary>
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

    /// <summary>Shows the state, if it has changed.</summary>
    protected void Refresh(bool atOnce = false)
    {
        if (GameObject is null || !ActiveAndEnabled) return;
        var state = State;
        if (state == shown && !atOnce) return;
        shown = state;
        Show(state, atOnce);
        Guard.Raise(StateShown, state, atOnce);
    }

    /// <summary>Shows a state; the plain control tints its graphic.</summary>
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
        if (!GameObject.Active || GameObject.Going) EventSystem.Lost(GameObject);
        IsSelected = IsPressed = IsHovered = false;
    }

    /// <summary>A group has switched the controls below it on or off.</summary>
    internal static void GroupChanged(ControlGroup group)
    {
        // Who hears of a new state may switch controls on or off.
        for (var i = Live.Count - 1; i >= 0; i--)
            if (i < Live.Count && Live[i].Transform.IsBelow(group.Transform)) Live[i].Refresh();
    }

    internal static void Reset() => Live.Clear();

    static Control? Linked(Control? control) => control != null ? control : null;

    /// <summary>The rectangle on the screen, as far as it is seen; within a list, also what is scrolled away.</summary>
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

    /// <summary>How far another rectangle lies in a direction; null when it does not lie on that side. Sideways gaps count three times.</summary>
    static float? Way(Rect from, Rect to, MoveDirection direction)
    {
        var sideways = direction is MoveDirection.Left or MoveDirection.Right;
        var (fromLeast, fromMost, toLeast, toMost) = sideways
            ? (from.X, from.Max.X, to.X, to.Max.X)
            : (from.Y, from.Max.Y, to.Y, to.Max.Y);
        if (direction is MoveDirection.Left or MoveDirection.Down) (fromLeast, fromMost, toLeast, toMost) = (-fromMost, -fromLeast, -toMost, -toLeast);
        var ahead = toLeast - fromMost;
        // Neighbours may overlap a little.
        if (ahead < -0.3f * Math.Min(fromMost - fromLeast, toMost - toLeast)) return null;
        var gap = sideways
            ? Math.Max(0, Math.Max(to.Y - from.Max.Y, from.Y - to.Max.Y))
            : Math.Max(0, Math.Max(to.X - from.Max.X, from.X - to.Max.X));
        // What lies more aside than ahead is reached by the other direction.
        if (gap > Math.Max(0, ahead) + 4) return null;
        var shift = sideways ? MathF.Abs(to.Centre.Y - from.Centre.Y) : MathF.Abs(to.Centre.X - from.Centre.X);
        return Math.Max(0, ahead) + gap * 3 + shift * 0.1f;
    }
}
