namespace KZ.Input;

/// <summary>A small window of a <see cref="ModalManager"/>, with a text and up to two buttons.</summary>
public sealed class ModalWindow : Component
{
    public Label? text;
    public Button? confirmButton, cancelButton;

    /// <summary>The control that is selected one frame after the window opens.</summary>
    public GameObject? defaultUIElement;

    public Action<UserResponse>? responseCallback;

    public void OnConfirm() => responseCallback?.Invoke(UserResponse.Confirm);
    public void OnCancel() => responseCallback?.Invoke(UserResponse.Cancel);
    public void SetResponseCallback(Action<UserResponse>? callback) => responseCallback = callback;

    public void SetText(string message)
    {
        if (text != null) text.Text = message;
    }

    protected override void OnEnabled() => Run(SelectSoon());

    IEnumerator<Wait> SelectSoon()
    {
        yield return Wait.NextFrame;
        EventSystem.Current.Live()?.Select(defaultUIElement.Live());
    }
}
