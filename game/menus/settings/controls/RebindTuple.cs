using KZ.Data;

namespace KZ.UI;

/// <summary>A row in the list of bindings.</summary>
public sealed class RebindTuple(Label name, Label controller, Label keyboard)
{
    /// <summary>The action's name, on the row's button or below it.</summary>
    public readonly Label ActionName = name;

    public readonly Label BindingNameController = controller, BindingNameKeyboard = keyboard;
    public Label? BindingNameMouse;
    public Button? ActionButton;

    /// <summary>Visible while the action, or a part of it, has no control.</summary>
    public GameObject? WarningMark;

    /// <summary>Fills the row, or hides it if the action is empty.</summary>
    public void Set(string action, string controller, string keyboard, string mouse, RebindScreen.InputBindAction? callback)
    {
        var shown = action.Length > 0;
        ActionName.Text = shown ? StringLoader.LoadString("INPUT_ACTION_" + action.ToUpperInvariant()) ?? action : "";
        Show(BindingNameController, controller);
        Show(BindingNameKeyboard, keyboard);
        Show(BindingNameMouse, mouse);
        ActionButton = ActionName.GetInParents<Button>(inactive: true);
        if (ActionButton == null) return;
        ActionButton.GameObject.SetActive(ActionButton.Interactable = shown);
        ActionButton.Clicked.RemoveAll();
        ActionButton.Clicked.Add(() => callback?.Invoke(action));

        void Show(Label? label, string text)
        {
            if (label != null) (label.Text, label.Enabled) = (text, shown);
        }
    }
}
