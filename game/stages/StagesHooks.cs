/*
 * Lists stage routines to run after the first scene.
 */
namespace KZ.Core;

static class StagesHooks
{
    public static Hooks All => new()
    {
        AfterFirstScene = [Stages.Dam.KZDamExtras.Iniciar, Stages.Elevators.KZVolumeLightChispas.Registrar],
    };
}
