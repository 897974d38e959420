namespace KZ.MobileControls;

public static class TouchPointerUtility
{
    /// <summary>The number that no pointer has.</summary>
    public const int None = int.MinValue;

    /// <summary>Whether a pointer is still down: any of three mouse buttons for a negative id, else the finger with that id.</summary>
    public static bool IsPointerActive(int pointerId)
    {
        if (pointerId < 0)
            return InputDevices.Mouse is { } mouse && (mouse.LeftButton.Held || mouse.RightButton.Held || mouse.MiddleButton.Held);
        return TryGetFinger(pointerId, out _);
    }

    /// <summary>Where a finger is while it is down.</summary>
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
