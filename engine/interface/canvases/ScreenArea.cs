namespace Toybox;

/// <summary>The picture that overlay canvases cover.</summary>
public static class ScreenArea
{
    static Rect? safe;

    /// <summary>The size in pixels.</summary>
    public static Vector2 Size => new(Window.Width, Window.Height);

    /// <summary>The part in pixels that no rounded corner or camera hole covers. Writing none gives the whole picture.</summary>
    public static Rect? Safe
    {
        get => safe ?? new Rect(Vector2.Zero, Size);
        set => safe = value;
    }

    internal static void Reset() => safe = null;
}
