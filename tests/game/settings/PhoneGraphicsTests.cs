/*
 * Starts the game headless with the mobile switch, opens the graphics panel from the settings by
 * keyboard, and checks that Escape closes the panel alone, leaving the same page with its Graphics
 * button selected.
 */
using KZ.App;
using KZ.Movil;

namespace Tests.game.settings;

public sealed class PhoneGraphicsTests() : SettingsTest(GameStart.Options("-headless", "-mobile"))
{
    [Fact]
    public void On_a_phone_the_settings_lead_to_the_panel_and_Escape_closes_no_more_than_that()
    {
        Press("Settings");
        var page = Page;
        Press("Graphics", by: Hands.Keyboard);
        Assert.Equal((true, page), (KZPanelGraficosMovil.EstaAbierto, Page));
        Hands.Type(Key.Escape);
        Settle();
        Assert.Equal((false, page, "Graphics"), (KZPanelGraficosMovil.EstaAbierto, Page, EventSystem.Current!.Selected!.Name));
    }
}
