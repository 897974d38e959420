namespace Costumes;

/// <summary>A list of buttons that remembers which one was selected last.</summary>
public sealed class MoveSelectedButtonTo : Component
{
    public readonly List<Button> Buttons = [];

    /// <summary>The button above the first row, which is also beside a list of one column.</summary>
    public Button? BackButton;

    public int Columns = 1, LastIndex;

    /// <summary>Selects the remembered button, or else the first, or else the back button.</summary>
    public void SelectLastButton() =>
        (Buttons.ElementAtOrDefault(LastIndex).Live() ?? Buttons.FirstOrDefault().Live() ?? BackButton).Live()?.Select();

    /// <summary>Replaces the buttons, and links them row by row, wrapping at the ends.</summary>
    public void UpdateButtonsList(IEnumerable<Button> buttons)
    {
        Button[] before = [.. Buttons], now = [.. buttons];
        Buttons.Clear();
        Buttons.AddRange(now);
        for (var i = 0; i < now.Length; i++)
        {
            var button = now[i];
            button.Navigation = new Navigation(NavigationMode.Explicit,
                Left: Columns > 1 ? At(i - 1) : BackButton,
                Right: Columns > 1 ? At(i + 1) : BackButton,
                Up: i < Columns && BackButton != null ? BackButton : At(i - Columns),
                Down: At(i + Columns));
            if (!before.Contains(button)) EventTrigger.On(button.GameObject).Add(EventKind.Select, _ => LastIndex = Buttons.IndexOf(button));
        }

        Button At(int index) => now[(index % now.Length + now.Length) % now.Length];
    }
}
