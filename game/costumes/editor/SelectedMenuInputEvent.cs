using KZ.UI;

namespace Costumes;

/// <summary>Raises an event for the editor's own input actions while its object is selected.</summary>
public sealed class SelectedMenuInputEvent : Component, ITakesSelect
{
    public const int Reset = 0, Tint = 1;

    long selectedIn = -1;

    /// <summary>Raised with <see cref="Reset"/> or <see cref="Tint"/>.</summary>
    public event Action<int>? OnInputDown;

    /// <summary>Acts like a press of the button; for a click on its prompt.</summary>
    public void Press(int input) => OnInputDown?.Invoke(input);

    public void OnSelect(InterfaceEvent e) => selectedIn = Clock.Frame;

    protected override void OnFrame()
    {
        // Tint shares its button with Submit. The press that selected this object must not count again.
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
