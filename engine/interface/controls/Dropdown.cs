namespace Toybox;

/// <summary>Shows one of several options. A click or submit opens a list of all of them above the rest of the canvas.</summary>
/// <remarks>A choice, Cancel, or a click outside closes the list, and the dropdown is selected again.</remarks>
public sealed class Dropdown : Button
{
    string[] options = [];
    int chosen;
    RectArea? cover;

    public Dropdown() => Clicked.Add(Open);

    /// <summary>The label that shows the chosen option.</summary>
    public Label? Caption
    {
        get;
        set
        {
            field = value;
            ShowChoice();
        }
    }

    /// <summary>Creates the empty list below a parent, with the height for a number of entries.</summary>
    public Func<Transform, int, ScrollView>? MakeList { get; set; }

    /// <summary>Creates the list's entry for an option.</summary>
    public Func<Transform, string, Button>? MakeEntry { get; set; }

    /// <summary>Raised with the new index when the choice has changed.</summary>
    public Bindable<int> Changed { get; } = new();

    public bool IsOpen => cover != null;

    /// <summary>The options. Replacing them closes the list, and clamps the choice without an event.</summary>
    public IReadOnlyList<string> Options
    {
        get => options;
        set
        {
            Close();
            options = [.. value];
            SetWithoutEvent(chosen);
        }
    }

    /// <summary>The index of the choice, clamped to the options; 0 when there are none.</summary>
    public int Value
    {
        get => chosen;
        set
        {
            var before = chosen;
            SetWithoutEvent(value);
            if (chosen != before) Changed.Raise(chosen);
        }
    }

    public void SetWithoutEvent(int index)
    {
        chosen = Math.Clamp(index, 0, Math.Max(options.Length - 1, 0));
        ShowChoice();
    }

    /// <summary>Opens the list at the current choice. Without options nothing happens.</summary>
    public void Open()
    {
        if (IsOpen || options.Length == 0 || MakeList is null || MakeEntry is null || Area?.Canvas is not { } canvas) return;
        // The last child of the root canvas, where nothing clips or covers the list.
        cover = RectArea.Create($"{Name} list", canvas.Root.Transform).Stretch();
        var beside = RectArea.Create("Beside", cover).Stretch().GameObject;
        beside.Add<HitBox>();
        EventTrigger.On(beside).Add(EventKind.PointerClick, _ => Close());

        var list = MakeList(cover, options.Length);
        PlaceList(list.Area!, cover);
        var entries = Array.ConvertAll(options, text => MakeEntry(list.Content!, text));
        for (var i = 0; i < entries.Length; i++) Wire(entries, i);
        entries[chosen].Select();
        list.BringIntoView(entries[chosen].Area!, atOnce: true);
    }

    public void Close()
    {
        if (cover == null) return;
        var selected = EventSystem.Current?.Selected;
        var comesBack = selected == null || selected.Transform.IsBelow(cover);
        cover.GameObject.Destroy();
        cover = null;
        if (comesBack && ActiveAndEnabled) Select();
    }

    // While the list is open, a dialog may take the selection, or the page may fade out.
    protected override void OnFrame()
    {
        if (cover == null) return;
        if (!IsInteractable || (EventSystem.Current?.Selected is { } selected && !selected.Transform.IsBelow(cover))) Close();
    }

    protected override void OnDisabled()
    {
        Close();
        base.OnDisabled();
    }

    void ShowChoice()
    {
        if (Caption != null) Caption.Text = options.ElementAtOrDefault(chosen) ?? "";
    }

    /// <summary>Places the list below the control, and higher if it would leave the canvas.</summary>
    void PlaceList(RectArea list, RectArea room)
    {
        var own = Area!.Rect;
        var left = room.PointToLocal(Area.PointToWorld(new Vector3(own.Min, 0)));
        var right = room.PointToLocal(Area.PointToWorld(new Vector3(own.Max.X, own.Y, 0)));
        var size = new Vector2(right.X - left.X, Math.Min(list.Size.Y, room.Size.Y));
        list.Pin(new Vector2(0.5f), Vector2.Zero, new Vector2(left.X, Math.Max(left.Y - size.Y, room.Rect.Y)), size);
    }

    void Wire(Button[] entries, int index)
    {
        var entry = entries[index];
        entry.Navigation =
            new Navigation(NavigationMode.Explicit, Up: entries.ElementAtOrDefault(index - 1), Down: entries.ElementAtOrDefault(index + 1));
        EventTrigger.On(entry.GameObject).Add(EventKind.Cancel, _ => Close());
        entry.Clicked.Add(() =>
        {
            Close();
            Value = index;
        });
    }
}
