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

    // The extra modes are on unless the stored preference is 0. No page has a switch for them.
    static void OfferExtraModes()
    {
        if (!Preferences.Has(KZExtraModes.PrefKey)) KZExtraModes.Enabled = true;
    }
}
