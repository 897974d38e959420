namespace KZ.UI;

/// <summary>Steps through a few texts on a row: left and right, submit and click go around.</summary>
public sealed class Choice : Component, ITakesMove, ITakesSubmit, ITakesPointerClick
{
    public string[] Values { get; set; } = [];
    public Label? Shown { get; set; }

    /// <summary>Raised with the number of the new value.</summary>
    public Bindable<int> Changed { get; } = new();

    public int Index
    {
        get;
        set
        {
            if (Values.Length == 0) return;
            value = (value % Values.Length + Values.Length) % Values.Length;
            var changed = field != value;
            field = value;
            if (Shown != null) Shown.Text = Values[value];
            if (changed) Changed.Raise(value);
        }
    }

    bool Usable => Get<Control>() is not { } control || control.IsInteractable;

    public void OnMove(MoveEvent e)
    {
        if (Usable && e.Direction is MoveDirection.Left or MoveDirection.Right) Index += e.Direction == MoveDirection.Left ? -1 : 1;
    }

    public void OnSubmit(InterfaceEvent e)
    {
        if (Usable) Index++;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (Usable && e.Button != PointerButton.Middle) Index += e.Button == PointerButton.Left ? 1 : -1;
    }
}
