namespace KZ.UI;

/// <summary>
/// The windows that lie over all menus and the match, such as the question how a new pad is used. While one is open, no action
/// hears pads or keys: the topmost window reads the devices itself.
/// </summary>
public static class TopWindows
{
    static readonly List<Component> open = [];
    static long closedIn = -1;

    /// <summary>One is open, or was until this frame: the press that closed it has had its effect.</summary>
    public static bool Any => open.Count > 0 || closedIn == Clock.Frame;

    /// <summary>Lays a window on top. Close it when it is destroyed, however that happens.</summary>
    public static void Open(Component window)
    {
        open.Remove(window);
        open.Add(window);
        InputDevices.ActionsRest = true;
    }

    /// <summary>Does nothing a second time.</summary>
    public static void Close(Component window)
    {
        if (!open.Remove(window)) return;
        closedIn = Clock.Frame;
        InputDevices.ActionsRest = open.Count > 0;
    }

    /// <summary>Whether pads and keys are this window's in this frame.</summary>
    public static bool Hears(Component window) => open.Count > 0 && ReferenceEquals(open[^1], window) && closedIn != Clock.Frame;

    /// <summary>Whether Escape was pressed for this window.</summary>
    public static bool Escaped(Component window) => Hears(window) && InputDevices.Keyboard is { } keys && keys[Key.Escape].Pressed;

    /// <summary>Whether something belongs to one of the windows.</summary>
    internal static bool Hold(GameObject thing)
    {
        foreach (var window in open)
            if (thing.Transform.IsBelow(window.Transform)) return true;
        return false;
    }

    internal static void ResetStatics()
    {
        open.Clear();
        closedIn = -1;
    }
}
