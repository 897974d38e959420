namespace KZ.UI.Widgets;

/// <summary>Lets a bound event colour an image.</summary>
public sealed class SetImageColor : Component
{
    public Image Image = null!;
    public Colour DefaultColor = new(0, 0, 0, 0.8f);

    public void SetColor(Colour colour) => Image.Colour = colour;
    public void SetDefault() => Image.Colour = DefaultColor;
}
