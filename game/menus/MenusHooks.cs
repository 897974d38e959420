using KZ.Gamemodes;
using KZ.UI;

namespace KZ.Core;

static class MenusHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            MenuHandlerGamemodes.ResetStatics,
            PlaylistMenuHandler.ResetStatics,
            KZ.UI.Utils.Settings.InputMapHandler.ResetStatics,
        ],
        BeforeFirstScene = [OfferExtraModes],
    };

    // No page has a switch for them, so they are on until the player stores a 0.
    static void OfferExtraModes()
    {
        if (!Preferences.Has(KZExtraModes.PrefKey)) KZExtraModes.Enabled = true;
    }
}
