namespace KZ.UI.Widgets;

/// <summary>A cycling item with all whole numbers of a range.</summary>
public sealed class Menu_Integer : Menu_Base
{
    public int Min, Max;

    public override void RefreshValues() => Values = [.. Enumerable.Range(Min, Max - Min + 1).Cast<object>()];
}
