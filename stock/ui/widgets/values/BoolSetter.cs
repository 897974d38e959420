/*
 * Setup puts the option's name and present value on the switch, then subscribes, so that later
 * changes of the switch are written back to the option.
 */
namespace KZ.UI.Widgets;

/// <summary>Ties a switch to an option of a mode.</summary>
public sealed class BoolSetter : Component
{
    public GameModeOption BoolOption = null!;
    public BoolUI BoolUI = null!;

    public void Activate(GameModeOption boolOption, BoolUI boolUI)
    {
        (BoolOption, BoolUI) = (boolOption, boolUI);
        Setup();
    }

    public void Setup()
    {
        BoolUI.Activate(BoolOption.OptionName, BoolOption.Bool!.Value);
        BoolUI.OnChange += BoolChanged;
    }

    void BoolChanged(bool state) => BoolOption.Bool!.Value = state;
}
