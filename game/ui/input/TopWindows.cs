namespace KZ.UI;

/// <summary>
/// Windows in front of all menus and of the match, such as the question how a new gamepad is used. While one is open, gamepads and keys
/// trigger no actions: the top window reads the devices itself.
/// </summary>
public static class TopWindows
{
    static readonly List<Component> open = [];
    static long closedIn = -1;

    /// <summary>Whether a window is open, or has closed in this frame: the press that closed it must not count again.</summary>
    public static bool Any => open.Count > 0 || closedIn == Clock.Frame;

    /// <summary>Puts a window on top. Its owner must close it when it is destroyed.</summary>
    public static void Open(Component window)
    {
        open.Remove(window);
        open.Add(window);
        InputDevices.ActionsRest = true;
    }

    /// <summary>Closes a window; closing it again has no effect.</summary>
    public static void Close(Component window)
    {
        if (!open.Remove(window)) return;
        closedIn = Clock.Frame;
        InputDevices.ActionsRest = open.Count > 0;
    }

    /// <summary>Whether the gamepads and keys belong to a window in this frame.</summary>
    public static bool HasInput(Component window) => open.Count > 0 && ReferenceEquals(open[^1], window) && closedIn != Clock.Frame;

    /// <summary>Whether Escape was pressed for this window.</summary>
    public static bool IsEscapePressed(Component window) => HasInput(window) && InputDevices.Keyboard is { } keys && keys[Key.Escape].Pressed;

    /// <summary>Whether an object is part of an open window.</summary>
    internal static bool Contains(GameObject thing)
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
