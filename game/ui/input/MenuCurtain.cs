namespace KZ.UI;

/// <summary>Hides the menus while its object is active, for a window that shows the game behind it.</summary>
public sealed class MenuCurtain : Component
{
    readonly List<Canvas> covered = [];

    protected override void OnEnabled()
    {
        foreach (var canvas in Canvas.All)
            if (!canvas.Hidden && IsMenu(canvas.SortingOrder)) covered.Add(canvas);
        foreach (var canvas in covered) canvas.Hidden = true;
    }

    protected override void OnDisabled()
    {
        foreach (var canvas in covered)
            if (canvas != null) canvas.Hidden = false;
        covered.Clear();
    }

    static bool IsMenu(int order) => order is SortingOrders.Menus or SortingOrders.Pause or SortingOrders.Rooms or SortingOrders.Prompts;
}
