using KZ.Game;

namespace KZ.Core;

static class RulesHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            GameManagerNew.ResetStatics,
            GameMode.ResetStatics,
            Football.ResetStatics,
            KZOleadasInfinitas.Reiniciar,
        ],
    };
}
