using KZ.Game;

namespace KZ.Core;

static class RulesHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            GameMode.ResetStatics,
        ],
    };
}
