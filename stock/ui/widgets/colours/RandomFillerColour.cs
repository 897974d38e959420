namespace KZ.UI.Widgets;

/// <summary>Gives an image one random colour of a palette.</summary>
public sealed class RandomFillerColour : Component
{
    public Colour[] colours = [];
    public Image image = null!;

    protected override void OnStarted()
    {
        if (colours.Length > 0) image.Colour = Dice.Own(nameof(RandomFillerColour)).Pick(colours);
    }
}
