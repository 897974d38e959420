namespace KZ.UI.Widgets;

/// <summary>A shell: it holds the control that would choose the language of the error texts, and does nothing with it.</summary>
public sealed class ErrorStringLocaleDropdown : Component
{
    public Dropdown? _dropdown;
    public Component? _languageSwitcher;

    public void LocaleSelected(int index) { }
}
