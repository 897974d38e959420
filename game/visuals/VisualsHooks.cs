/*
 * Collects the static entry points of the visuals in three groups: resets of static state, steps
 * for before the first scene and steps for after it. Reading the property only builds these lists;
 * the entries run when the holder of the value calls them. A class that gains static state needs
 * its reset listed here, or old values outlast a reset.
 */
using KZ.Movil;

namespace KZ.Core;

static class VisualsHooks
{
    /// <summary>
    /// KZNightMode.AutoInstall only subscribes to scene loads, so a stage loaded before it runs
    /// gets no night mode from it.
    /// </summary>
    public static Hooks All => new()
    {
        StaticResets =
        [
            GraphicsManager.ResetStatics,
            Utils.PeripheralHandler.ResetStatics,
            View.Effects.KawaseBlur.ResetStatics,
            View.Effects.EffectsRegistry.ResetStatics,
            View.Effects.Fade.ResetStatics,
            Game.Tool.KZFadeableObject.ResetStatics,
            Game.Tool.KZNightMode.ResetStatics,
            Visual.KZMaterialesEspeciales.ResetStatics,
            Visual.KZEsqueletoAjustes.ResetStatics,
            Visual.KZEsqueletoSkin.ResetStatics,
            Zombis.KZDesmembrar.ResetStatics,
            Zombis.KZRelleno.ResetStatics,
            Zombis.KZTrozo.Reiniciar,
            KZCalidadMovil.ResetStatics,
            KZTermicoMovil.ResetStatics,
            KZContadorFps.ResetStatics,
            KZApiGrafica.ResetStatics,
            KZCompatPowerVR.ResetStatics,
            KZBrilloMovil.ResetStatics,
            KZPanelGraficosMovil.ResetStatics,
        ],
        BeforeFirstScene =
        [
            OpaqueSurfaceFogRendererFeature.Install,
            ScreenSpaceReflections.Install,
            KZCalidadMovil.Iniciar,
            GraphicsManager.SizeWindowEarly,
        ],
        AfterFirstScene =
        [
            Game.Tool.KZNightMode.AutoInstall,
            Game.Tool.KZSceneFogOverrides.Install,
            KZApiGrafica.Iniciar,
            KZCompatPowerVR.Crear,
            KZBrilloMovil.Crear,
            KZEscalaLightmap.Iniciar,
        ],
    };
}
