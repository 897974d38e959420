namespace Toybox;

/// <summary>The picture that overlay canvases cover, and its safe area.</summary>
public static class ScreenArea
{
    static Rect? safe;

    /// <summary>The size in pixels.</summary>
    public static Vector2 Size => new(Window.Width, Window.Height);

    /// <summary>The part in pixels that no round corner or camera hole covers.</summary>
    public static Rect Safe => safe ?? new Rect(Vector2.Zero, Size);

    /// <summary>Sets the safe area; null for the whole picture.</summary>
    public static void SetSafe(Rect? part) => safe = part;

    internal static void Reset() => safe = null;
}
