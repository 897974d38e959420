namespace KZ.UI;

/// <summary>A prompt inside a page that names what a button does.</summary>
public sealed class ButtonPromptHandler : Component
{
    public enum ButtonType { JumpConfirm = 1, DuckCancel = 2, KickEdit = 3 }

    public ButtonType type = ButtonType.JumpConfirm;
    public Label? actionNameRef;

    public void Setup(string actionName) => Show(actionName, true);
    public void Disable() => Show("", false);

    void Show(string text, bool active)
    {
        if (actionNameRef != null) actionNameRef.Text = text;
        GameObject.SetActive(active);
    }
}
