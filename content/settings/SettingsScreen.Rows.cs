using KZ.UI;

namespace KZ.Content;

// The rows of a settings page. Each is named after the key of its title, and explained by the text of that key and "_HELP".
sealed partial class SettingsScreen
{
    public const float RowHeight = 70, TextSize = 38;

    /// <summary>Puts further rows into a list of this height, which scrolls with the selection.</summary>
    public RectArea Scrolling(float height)
    {
        var list = MenuKit.List(Rows, "List", height, 8);
        list.Box!.Stretch(4, 8, 36, 8);
        list.Content!.Get<Column>()!.Padding = new Padding(20, 20, 12, 12);
        var outside = Rows;
        Rows = list.Content;
        return outside;
    }

    /// <param name="done">The key of a word that the help line shows afterwards.</param>
    public Button Button(Transform parent, string key, Action clicked, string? done = null)
    {
        var button = Fitted(MenuKit.Button(parent, key, TextSize + 4, clicked), key);
        MenuKit.Sized(button.Area!, width: 200);
        if (done is not null) button.Clicked.Add(() => ShowHelp(done));
        return button;
    }

    /// <summary>Adds a button that leads to another page, once this page's changes are applied or undone.</summary>
    public Button PageButton(string key, SettingsScreen to) => Button(Rows, key, () => Leave(() => menu.PushScreen(to)));

    public IntOptionHandler Choice(string key, Action? changed, params string[] values)
    {
        var option = Fitted(MenuKit.ChoiceRow(Rows, key, values), key);
        if (changed is not null) option.OnValueAltered.Add(_ => changed());
        return option;
    }

    public BoolOptionHandler Switch(string key, Action<bool> changed)
    {
        var option = Fitted(MenuKit.SwitchRow(Rows, key, false), key);
        option.OnValueAltered.Add(changed);
        return option;
    }

    public IntSliderOptionHandler Slider(string key, Action<int> changed, int least = 0, int most = 100, int step = 5)
    {
        var option = Fitted(MenuKit.SliderRow(Rows, key, least, most, most, step), key);
        option.OnValueAltered.Add(changed);
        return option;
    }

    /// <summary>Makes a row of the menu kit as small as the others here, and registers its help.</summary>
    public T Fitted<T>(T row, string key) where T : Component
    {
        MenuKit.Sized(row.Area!, height: RowHeight);
        help[row.GameObject] = key + "_HELP";
        foreach (var label in row.Transform.GetAllInChildren<LocalisedText>(inactive: true))
        {
            label.FitBetween(HouseStyle.SmallestText, Math.Min(label.Size, row is Button ? TextSize + 4 : TextSize));
            (label.Area!.OffsetMin, label.Area.OffsetMax) = (label.Area.OffsetMin with { Y = 2 }, label.Area.OffsetMax with { Y = 0 });
        }
        return row;
    }
}
