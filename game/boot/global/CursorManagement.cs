/// <summary>Gives the mouse cursor the game's picture, and hides it while the mouse rests.</summary>
public sealed class CursorManagement : Component
{
    /// <summary>Seconds of rest before the cursor is hidden.</summary>
    public float DelayUntilHide = 2;

    /// <summary>The cursor's picture; the system's own without one.</summary>
    public Texture? cursorTexture;

    /// <summary>The pixel of the picture that clicks.</summary>
    public Vector2 hotSpot;

    float idleMouseTime;
    Vector2 lastMousePosition;

    /// <summary>Takes charge of the cursor, or shows it and leaves it alone.</summary>
    public void Enable(bool enable)
    {
        Enabled = enable;
        if (enable) Window.SetCursor(cursorTexture, (int)hotSpot.X, (int)hotSpot.Y);
        else Window.CursorHidden = false;
    }

    /// <summary>Keeps the cursor inside the window, or frees it.</summary>
    public void SetLocked(bool locked) => Window.CursorConfined = locked;

    protected override void OnStarted() => Enable(true);

    protected override void OnFrame()
    {
        // A move along one axis alone does not count: that is what a knock against the table does.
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
