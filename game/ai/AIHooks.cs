/*
 * Gives GameHooks the static resets of the critter, bot and shark code; both scene hook lists keep
 * their empty default.
 */
namespace KZ.Core;

static class AIHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            Game.KZFutbolBots.ResetStatics,
            TentacleSegmentManager.ResetStatics,
            Game.KZIATrepar.ReiniciarEstaticos,
            Game.KZLanzamientoGrupal.Reiniciar,
            Game.KZEsquivarTiburon.ReiniciarEstaticos,
            SharkActor.KZReiniciar,
        ],
    };
}
