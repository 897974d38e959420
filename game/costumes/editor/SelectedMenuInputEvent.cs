using KZ.UI;

namespace Costumes;

/// <summary>Tells of the editor's own buttons while its object is selected.</summary>
public sealed class SelectedMenuInputEvent : Component, ITakesSelect
{
    public const int Reset = 0, Tint = 1;

    long selectedIn = -1;

    /// <summary>With <see cref="Reset"/> or <see cref="Tint"/>.</summary>
    public event Action<int>? OnInputDown;

    /// <summary>Does what a press does; for a click on its prompt.</summary>
    public void Press(int input) => OnInputDown?.Invoke(input);

    public void OnSelect(InterfaceEvent e) => selectedIn = Clock.Frame;

    protected override void OnFrame()
    {
        // Tint shares its button with Submit, and the press that led here has had its effect.
        if (selectedIn == Clock.Frame || EventSystem.Current.Live()?.Selected != GameObject) return;
        if (KZUIInputHandler.Current.Live() is not { UnderDialog: false } input) return;
        foreach (var player in input.AllowedInputPlayerID)
        {
            if (KZUIInputHandler.ActionsOf(player) is not { } actions) continue;
            if (actions.Costume_Reset.PerformedNow) Press(Reset);
            else if (actions.Costume_Tint.PerformedNow) Press(Tint);
        }
    }
}
