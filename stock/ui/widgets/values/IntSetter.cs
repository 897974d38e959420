namespace KZ.UI.Widgets;

/// <summary>Ties a number to an option of a mode; it steps by 1.</summary>
public sealed class IntSetter : Component
{
    public GameModeOption IntOption = null!;
    public IntUI IntUI = null!;

    public void Activate(GameModeOption intOption, IntUI intUI)
    {
        (IntOption, IntUI) = (intOption, intUI);
        Setup();
    }

    public void Setup()
    {
        var number = IntOption.Int!;
        IntUI.Activate(IntOption.OptionName, number.Value, number.UseMinMax, number.MinValue, number.MaxValue, 1);
        IntUI.OnChange += IntChanged;
    }

    void IntChanged(int value) => IntOption.Int!.Value = value;
}
