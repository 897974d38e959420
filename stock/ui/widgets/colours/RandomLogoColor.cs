namespace KZ.UI.Widgets;

/// <summary>Paints an image and a label in random colours of a palette, once or again and again.</summary>
public sealed class RandomLogoColor : Component
{
    public Image? image;
    public Label? text;
    public Colour[] colors = [];
    public float cycleTime = 1;

    /// <summary>Paints only once each time that it is enabled.</summary>
    public bool toggle;

    public bool darken;

    readonly Dice dice = Dice.Own(nameof(RandomLogoColor));

    public void Cycle()
    {
        Paint(image);
        Paint(text);
    }

    protected override void OnEnabled()
    {
        if (toggle) Cycle();
        else Repeat(Cycle, 0, cycleTime);
    }

    protected override void OnDisabled() => CancelLater(Cycle);

    void Paint(Graphic? graphic)
    {
        if (graphic != null && colors.Length > 0) graphic.Colour = (dice.Pick(colors) * (darken ? 0.5f : 1)).WithAlpha(graphic.Colour.A);
    }
}
