namespace Toybox;

/// <summary>
/// Simulates touches with the mouse. The left button is one finger. The right button is a second one, which stays where it was
/// released until the next click: so one finger can hold while the other taps, and two can pinch.
/// </summary>
public static class MouseFingers
{
    const ulong LeftId = ulong.MaxValue, RightId = ulong.MaxValue - 1;

    static bool rightFollows;

    /// <summary>Whether the mouse acts as fingers and has no buttons. On from the start when the game runs as on a phone.</summary>
    public static bool On
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            SystemInput.ReleaseAll();
        }
    }

    /// <summary>The positions of the fingers, if they are down.</summary>
    public static Vector2? Left => SystemInput.FingerAt(LeftId);
    public static Vector2? Right => SystemInput.FingerAt(RightId);

    internal static void Move(Vector2 to)
    {
        if (!On) return;
        SystemInput.MoveFinger(LeftId, to);
        if (rightFollows) SystemInput.MoveFinger(RightId, to);
    }

    internal static void Press(MouseButtons button, bool down, Vector2 at)
    {
        if (button == MouseButtons.Left)
        {
            if (down) SystemInput.PutFinger(LeftId, at);
            else SystemInput.LiftFinger(LeftId);
        }
        else if (button == MouseButtons.Right)
        {
            rightFollows = down && Right is null;
            if (rightFollows) SystemInput.PutFinger(RightId, at);
            else if (down) SystemInput.LiftFinger(RightId);
        }
    }

    internal static void Reset() => On = rightFollows = false;
}
