namespace KZ.MobileControls;

/// <summary>A control for one finger, which stays with it from the press until it is lifted, wherever it goes.</summary>
public abstract class FingerControl : Component, ITakesPointerDown, ITakesPointerUp, ITakesDrag, ITakesDragPossible
{
    int _pointerId = TouchPointerUtility.None;
    PointerEvent? _finger;

    public bool IsHeld => _pointerId != TouchPointerUtility.None;

    // The first movement counts already.
    public void OnDragPossible(PointerEvent e) => e.DragThreshold = false;

    public void OnPointerDown(PointerEvent e)
    {
        if (IsHeld || !Takes(e)) return;
        (_pointerId, _finger) = (e.Id, e);
        Follow(e);
    }

    public void OnDrag(PointerEvent e)
    {
        if (e.Id == _pointerId) Follow(e);
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (e.Id == _pointerId) LetGo();
    }

    /// <summary>Takes back the finger that it had to let go, if that has not been lifted since.</summary>
    public void Resume()
    {
        if (_finger is { } finger && finger.Dragged == GameObject && TouchPointerUtility.IsPointerActive(finger.Id)) OnPointerDown(finger);
    }

    /// <summary>Gets ready for a finger; false when it can't have the control now.</summary>
    protected virtual bool Takes(PointerEvent e) => true;

    /// <summary>The finger has come or moved.</summary>
    protected abstract void Follow(PointerEvent e);

    /// <summary>Puts everything to rest, with <see cref="Forget"/>.</summary>
    protected abstract void LetGo();

    protected void Forget() => _pointerId = TouchPointerUtility.None;

    protected override void OnFrame()
    {
        if (IsHeld && !TouchPointerUtility.IsPointerActive(_pointerId)) LetGo();
    }

    protected override void OnDisabled() => LetGo();
}
