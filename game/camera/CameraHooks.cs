using KZ.Camara;

namespace KZ.Core;

static class CameraHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            CMTargetGroupPool.ResetStatics,
            CMTargetGroupHandler.ResetStatics,
            CMVcamTargeter.ResetStatics,
            KZAjustesCamaraLibre.Reiniciar,
            KZCamarasInteriores.Reiniciar,
        ],
        AfterFirstScene = [KZCamarasInteriores.Iniciar],
    };
}
