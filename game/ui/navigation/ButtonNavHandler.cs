namespace KZ.UI;

/// <summary>
/// Improves the navigation of a control: it skips disabled neighbours, is selected by the mouse, and is highlighted while selected.
/// </summary>
public sealed class ButtonNavHandler : Component, ITakesMove, ITakesSelect, ITakesDeselect, ITakesPointerEnter
{
    /// <summary>Activated while the control is selected.</summary>
    public GameObject? onSelectAdditionalGameObject;
    public Component[] onSelectAdditionalComponents = [];

    /// <summary>The scale while selected. With 1 and no pulse, the scale is left alone.</summary>
    public float sizeIncreasePercentOnSelect = 1.1f;
    public float sizeIncreaseWobbleOnSelect, sizeIncreaseWobbleSpeed = 3;

    /// <summary>The object to scale instead of the control.</summary>
    public GameObject? overrideWobbleGO;

    Transform? _wobbleTransformCached;
    Vector3 cachedStartingScale;
    Control? selectable;
    bool isSelected;

    public void OnMove(MoveEvent e) => selectable.Live()?.FindLinked(e.Direction)?.Select();

    // A page that opens under a resting mouse keeps its selection. While a text is being typed, a passing mouse selects nothing.
    public void OnPointerEnter(PointerEvent e)
    {
        if (e.Delta == Vector2.Zero || TextEntry.Active || selectable == null || selectable.GetType() == typeof(InputField)) return;
        if (selectable.IsInteractable) selectable.Select();
    }

    public void OnSelect(InterfaceEvent e)
    {
        if (selectable.IsButtonActive()) Highlight(true);
        else selectable.Live()?.FindLinked(MoveDirection.Down)?.Select();
        Scale(sizeIncreasePercentOnSelect);
        isSelected = true;
    }

    public void OnDeselect(InterfaceEvent e)
    {
        Highlight(false);
        Scale(1);
        isSelected = false;
    }

    protected override void OnCreated() => selectable = Get<Control>();

    // A control that is disabled loses the selection without an event.
    protected override void OnDisabled()
    {
        if (isSelected) OnDeselect(new InterfaceEvent(null));
    }

    protected override void OnFrame()
    {
        if (!isSelected) return;
        var wave = 1 - MathF.Abs((float)(Clock.RealNow * sizeIncreaseWobbleSpeed % 4) - 2);
        Scale(sizeIncreasePercentOnSelect + sizeIncreaseWobbleOnSelect * wave);
    }

    void Highlight(bool on)
    {
        if (onSelectAdditionalGameObject != null) onSelectAdditionalGameObject.SetActive(on);
        foreach (var component in onSelectAdditionalComponents)
            if (component != null) component.Enabled = on;
    }

    void Scale(float factor)
    {
        if (sizeIncreasePercentOnSelect == 1 && sizeIncreaseWobbleOnSelect == 0) return;
        if (_wobbleTransformCached == null)
        {
            _wobbleTransformCached = overrideWobbleGO != null ? overrideWobbleGO.Transform : Transform;
            cachedStartingScale = _wobbleTransformCached.LocalScale;
        }
        _wobbleTransformCached.LocalScale = cachedStartingScale * factor;
    }
}
