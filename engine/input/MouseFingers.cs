namespace Toybox;

/// <summary>
/// Lets the mouse stand in for fingers. The left button is one. The right button is a second one, which stays where it is let go
/// until the next click: so one finger holds while the other taps, and two can pinch.
/// </summary>
public static class MouseFingers
{
    const ulong LeftId = ulong.MaxValue, RightId = ulong.MaxValue - 1;

    static bool rightFollows;

    /// <summary>While set, the mouse has fingers and no buttons. On from the start where the game runs as on a phone.</summary>
    public static bool On
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            SystemInput.LetGo();
        }
    }

    /// <summary>Where the fingers are, if they are down.</summary>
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
