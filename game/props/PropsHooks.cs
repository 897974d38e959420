/*
 * Bundles the props' static resets with a callback for after the first scene.
 */
namespace KZ.Core;

static class PropsHooks
{
    public static Hooks All => new()
    {
        StaticResets = [Online.KZRedEscena.ReiniciarEstaticos, Decoration.ResetDice, BulbBreakManager.ResetStatics],
        AfterFirstScene = [Online.KZRedEscena.Crear],
    };
}
