using KZ.UI;

namespace KZ.Online;

// A status line in place of the room panel, on pages where the panel would cover costumes or settings.
partial class KZMenuRed
{
    /// <summary>
    /// Seconds without a focused page that has a panel, after which the strip shows. While pages change, none has the focus.
    /// </summary>
    const double StripDelay = 0.5;

    RectArea strip = null!;
    Label stripText = null!;
    double stripFrom;

    void BuildStrip(RectArea canvas)
    {
        strip = RectArea.Create("Room news", canvas).Pin(new(0, 1), new(0, 1), new(PanelMargin, -12), new(780, 56));
        MenuKit.AddPlate(strip, "Pill", "slot", HouseStyle.Well.WithAlpha(0.9f), 0);
        stripText = MenuKit.Label(strip, "", 30).Fitted();
        stripText.Markup = false;
        stripText.Area!.Stretch(26, 2, 26, 2);
        strip.GameObject.SetActive(false);
    }

    void ShowStrip(bool wanted)
    {
        if (!wanted) stripFrom = Clock.RealNow + StripDelay;
        var shown = wanted && Clock.RealNow >= stripFrom && Room.Estado != "";
        if (shown != strip.GameObject.ActiveSelf) strip.GameObject.SetActive(shown);
        if (shown) WriteNews(stripText);
    }
}
