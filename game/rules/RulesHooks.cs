/*
 * Gathers the methods that clear the rules' static state, and one to run after the first scene,
 * into a single Hooks value.
 */
using KZ.Game;

namespace KZ.Core;

static class RulesHooks
{
    /// <summary>
    /// A reset left out here would let static state, such as GameManagerNew's listeners, outlive
    /// it.
    /// </summary>
    public static Hooks All => new()
    {
        StaticResets =
        [
            GameManagerNew.ResetStatics,
            GameMode.ResetStatics,
            TheHill.ResetStatics,
            Gamemodes.CTF.FlagCapturePoint.ResetStatics,
            Gamemodes.KZModeFallbackSetup.ResetStatics,
            Football.ResetStatics,
            KZOleadasInfinitas.Reiniciar,
            KZWavesHooks.ResetStatics,
            KZVentsOleadas.ResetStatics,
            KZChuteOleadas.ResetStatics,
            KZTrawlerOleadas.ResetStatics,
        ],
        AfterFirstScene = [KZTrawlerOleadas.RegistrarCliente],
    };
}
