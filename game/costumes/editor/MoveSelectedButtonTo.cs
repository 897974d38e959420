namespace Costumes;

/// <summary>A list of buttons that remembers where the player was.</summary>
public sealed class MoveSelectedButtonTo : Component
{
    public readonly List<Button> Buttons = [];
    public Button? BackButton;
    public int LastIndex;

    /// <summary>The remembered button, else the first, else the way back.</summary>
    public void SelectLastButton() => (Buttons.ElementAtOrDefault(LastIndex).Live() ?? Buttons.FirstOrDefault().Live() ?? BackButton).Live()?.Select();
}
