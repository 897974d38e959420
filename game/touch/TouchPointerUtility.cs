namespace KZ.MobileControls;

public static class TouchPointerUtility
{
    /// <summary>An id that no pointer has.</summary>
    public const int None = int.MinValue;

    /// <summary>Whether a pointer is down. A negative id means the mouse, with any of three buttons.</summary>
    public static bool IsPointerActive(int pointerId)
    {
        if (pointerId < 0)
            return InputDevices.Mouse is { } mouse && (mouse.LeftButton.Held || mouse.RightButton.Held || mouse.MiddleButton.Held);
        return TryGetFinger(pointerId, out _);
    }

    /// <summary>The position of a finger that is down.</summary>
    public static bool TryGetFinger(int id, out Vector2 position)
    {
        position = default;
        if (InputDevices.Touchscreen is not { } screen) return false;
        for (var i = 0; i < screen.Touches.Count; i++)
        {
            if (!screen.Touches[i].Held || screen.Touches[i].Id != id) continue;
            position = screen.Touches[i].Position;
            return true;
        }
        return false;
    }
}
