namespace KZ.UI.Widgets;

/// <summary>Makes the label on its object blink between its own colour and another.</summary>
public sealed class BlinkText : Component
{
    /// <summary>The seconds that each colour shows.</summary>
    public float blinkSpeed = 0.5f;

    public Colour offColor = Colour.Black;

    Label textField = null!;
    Colour onColor;
    bool toggle;

    public void Blink()
    {
        textField.Colour = toggle ? offColor : onColor;
        toggle = !toggle;
    }

    protected override void OnStarted()
    {
        textField = Get<Label>()!;
        onColor = textField.Colour;
        Repeat(Blink, 0, blinkSpeed);
    }
}
