namespace Toybox;

/// <summary>The tints for a control's states.</summary>
public readonly record struct ControlColours()
{
    public Colour Normal { get; init; } = Colour.White;
    public Colour Highlighted { get; init; } = new(0.96f, 0.96f, 0.96f);
    public Colour Pressed { get; init; } = new(0.78f, 0.78f, 0.78f);
    public Colour Selected { get; init; } = new(0.96f, 0.96f, 0.96f);
    public Colour Disabled { get; init; } = new(0.78f, 0.78f, 0.78f, 0.5f);

    /// <summary>A factor for all tints.</summary>
    public float Multiplier { get; init; } = 1;

    /// <summary>The duration of a change in real seconds.</summary>
    public float Fade { get; init; } = 0.1f;

    /// <summary>The tint of a state, without the multiplier.</summary>
    public Colour Of(ControlState state) => state switch
    {
        ControlState.Highlighted => Highlighted,
        ControlState.Pressed => Pressed,
        ControlState.Selected => Selected,
        ControlState.Disabled => Disabled,
        _ => Normal,
    };
}
