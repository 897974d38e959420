using KZ.UI;

namespace KZ.Online;

// One line in place of the room panel, which would cover the pages on which players change costumes or settings.
partial class KZMenuRed
{
    /// <summary>How long no page with a panel has the focus before the strip shows: while pages change, none has it.</summary>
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
