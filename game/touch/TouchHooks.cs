/*
 * Groups the start-up and reset callbacks of the touch code by the moment they are meant for. All
 * only hands over method references and calls none of them, and each read builds a new Hooks
 * object.
 */
using KZ.MobileControls;
using KZ.Movil;

namespace KZ.Core;

static class TouchHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            KZIconosTactiles.ResetStatics,
            KZEstilosTactiles.ResetStatics,
            KZVentanaMandos.Reiniciar,
            KZInvocadorMovil.ResetStatics,
            KZIconosInvocador.ResetStatics,
            VirtualGamepadFeed.ResetStatics,
            MobileTouchControls.ResetStatics,
            TouchControlsLayoutEditor.ResetStatics,
            KZAccesoControlesTactiles.Reiniciar,
        ],
        BeforeFirstScene = [MobileTouchControls.Bootstrap],
        AfterFirstScene = [KZInvocadorMovil.Crear],
    };
}
