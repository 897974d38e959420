namespace KZ.UI.Widgets;

/// <summary>A cycling item that is on or off; it begins on.</summary>
public sealed class Menu_Bool : Menu_Base
{
    public override void RefreshValues() => Values = [true, false];
    public override string GetRightString(object value) => (bool)value ? "ON" : "OFF";
}
