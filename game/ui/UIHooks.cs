using KZ.UI.Menu;

namespace KZ.Core;

static class UIHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            PauseManager.ResetStatics,
        ],
    };
}
