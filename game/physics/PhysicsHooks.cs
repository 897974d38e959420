/*
 * Lists the static resets of the physics code and its template registration as delegates, which
 * reading the list does not run.
 */
using KZ.Game.Gameplay;

namespace KZ.Core;

static class PhysicsHooks
{
    /// <summary>
    /// Every read builds a new value.
    /// </summary>
    public static Hooks All => new()
    {
        StaticResets =
        [
            GameLayers.Register,
            ForceBruiserTarget.ResetStatics,
            GameplayModifiers.ResetStatics,
            MasterBreakCache.ResetStatics,
            Shard.ResetStatics,
            Liquid.ResetStatics,
            Objetos.KZEscudoCapitan.ResetStatics,
        ],
        AfterFirstScene = [Objetos.KZEscudoCapitan.RegisterTemplate],
    };
}
