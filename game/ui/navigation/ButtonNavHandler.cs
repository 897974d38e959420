namespace KZ.UI;

/// <summary>
/// Lets a control skip neighbours that are switched off, take the selection from the mouse, and stand out while it has it.
/// </summary>
public sealed class ButtonNavHandler : Component, ITakesMove, ITakesSelect, ITakesDeselect, ITakesPointerEnter
{
    /// <summary>Switched on while the control is selected.</summary>
    public GameObject? onSelectAdditionalGameObject;
    public Component[] onSelectAdditionalComponents = [];

    /// <summary>The scale while selected; at 1 and without a pulse the scale is left to others.</summary>
    public float sizeIncreasePercentOnSelect = 1.1f;
    public float sizeIncreaseWobbleOnSelect, sizeIncreaseWobbleSpeed = 3;

    /// <summary>Scaled in place of the control.</summary>
    public GameObject? overrideWobbleGO;

    Transform? _wobbleTransformCached;
    Vector3 cachedStartingScale;
    Control? selectable;
    bool isSelected;

    public void OnMove(MoveEvent e) => selectable.Live()?.FindLinked(e.Direction)?.Select();

    // A page that appears under a resting mouse keeps its own selection, and a passing mouse neither begins nor ends typing.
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

    // A control that is switched off loses the selection without being told.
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
