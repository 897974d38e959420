namespace KZ.MobileControls;

public static class TouchPointerUtility
{
    /// <summary>Whether a pointer is still down: any of three mouse buttons for a negative id, else the finger with that id.</summary>
    public static bool IsPointerActive(int pointerId)
    {
        if (pointerId < 0)
            return InputDevices.Mouse is { } mouse && (mouse.LeftButton.Held || mouse.RightButton.Held || mouse.MiddleButton.Held);
        if (InputDevices.Touchscreen is not { } screen) return false;
        for (var i = 0; i < screen.Touches.Count; i++)
            if (screen.Touches[i].Held && screen.Touches[i].Id == pointerId) return true;
        return false;
    }
}
