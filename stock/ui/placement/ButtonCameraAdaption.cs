/// <summary>Lets the mouse select and press a button in the world through the collider on its object.</summary>
public sealed class ButtonCameraAdaption : MouseTarget
{
    /// <summary>The one on the same object, unless set.</summary>
    public Button? _targetButton;

    /// <summary>Clicks in every frame in which the left button is held.</summary>
    public bool triggersOnClick = true;

    protected override void OnCreated()
    {
        if (_targetButton == null) _targetButton = Get<Button>();
        if (_targetButton == null) Enabled = false;
    }

    protected override void OnMouseEnter()
    {
        if (_targetButton != null && _targetButton.IsInteractable) _targetButton.Select();
    }

    protected override void OnMouseOver()
    {
        if (triggersOnClick && _targetButton != null && _targetButton.IsInteractable && InputDevices.Mouse is { LeftButton.Held: true })
            _targetButton.Clicked.Raise();
    }
}
