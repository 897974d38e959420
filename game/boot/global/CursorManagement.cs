/// <summary>Gives the mouse cursor the game's picture, and hides it while the mouse is idle.</summary>
public sealed class CursorManagement : Component
{
    /// <summary>Seconds without movement before the cursor is hidden.</summary>
    public float DelayUntilHide = 2;

    /// <summary>The cursor's picture; null for the system's own cursor.</summary>
    public Texture? cursorTexture;

    /// <summary>The pixel of the picture that points.</summary>
    public Vector2 hotSpot;

    float idleMouseTime;
    Vector2 lastMousePosition;

    /// <summary>Manages the cursor or, when disabled, shows it and leaves it alone.</summary>
    public void Enable(bool enable)
    {
        Enabled = enable;
        if (enable) Window.SetCursor(cursorTexture, (int)hotSpot.X, (int)hotSpot.Y);
        else Window.CursorHidden = false;
    }

    /// <summary>Confines the cursor to the window, or frees it.</summary>
    public void SetLocked(bool locked) => Window.CursorConfined = locked;

    protected override void OnStarted() => Enable(true);

    protected override void OnFrame()
    {
        // Movement along a single axis doesn't count: a knock against the table causes that.
        if (InputDevices.Mouse is { Position: var at } && at.X != lastMousePosition.X && at.Y != lastMousePosition.Y)
        {
            idleMouseTime = 0;
            lastMousePosition = at;
            Window.CursorHidden = false;
        }
        if (idleMouseTime < DelayUntilHide) idleMouseTime += Clock.Delta;
        else Window.CursorHidden = true;
    }
}
