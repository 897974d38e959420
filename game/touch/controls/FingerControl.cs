namespace KZ.MobileControls;

/// <summary>
/// Base of touch controls that capture a finger: from the press until the finger is lifted, all of its movement belongs to the control.
/// </summary>
public abstract class FingerControl : Component, ITakesPointerDown, ITakesPointerUp, ITakesDrag, ITakesDragPossible
{
    int _pointerId = TouchPointerUtility.None;
    PointerEvent? _finger;

    public bool IsHeld => _pointerId != TouchPointerUtility.None;

    // Without the drag threshold, the first small movement counts too.
    public void OnDragPossible(PointerEvent e) => e.DragThreshold = false;

    public void OnPointerDown(PointerEvent e)
    {
        if (IsHeld || !TryBegin(e)) return;
        _pointerId = e.Id;
        _finger = e;
        Follow(e);
    }

    public void OnDrag(PointerEvent e)
    {
        if (e.Id == _pointerId) Follow(e);
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (e.Id == _pointerId) ReturnToRest();
    }

    /// <summary>Captures the last finger again after the control had to release it, unless the finger has been lifted since.</summary>
    public void Resume()
    {
        if (_finger is { } finger && finger.Dragged == GameObject && TouchPointerUtility.IsPointerActive(finger.Id)) OnPointerDown(finger);
    }

    /// <summary>Prepares the control for a new finger; false if the control can't take one now.</summary>
    protected virtual bool TryBegin(PointerEvent e) => true;

    /// <summary>Called when the finger presses the control, and whenever it moves.</summary>
    protected abstract void Follow(PointerEvent e);

    /// <summary>Returns the control to rest. Implementations call <see cref="Forget"/>.</summary>
    protected abstract void ReturnToRest();

    protected void Forget() => _pointerId = TouchPointerUtility.None;

    protected override void OnFrame()
    {
        if (IsHeld && !TouchPointerUtility.IsPointerActive(_pointerId)) ReturnToRest();
    }

    protected override void OnDisabled() => ReturnToRest();
}
