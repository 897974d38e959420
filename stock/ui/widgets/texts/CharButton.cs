namespace KZ.UI.Widgets;

/// <summary>A key of an on-screen keyboard.</summary>
public sealed class CharButton : Component
{
    public Label text = null!;

    public char Letter
    {
        get;
        set => (field, text.Text) = (value, value.ToString());
    } = ' ';
}
