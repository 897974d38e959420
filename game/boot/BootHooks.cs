/*
 * Lists the static methods that put the game's classes back to their initial state, and the text
 * watcher meant to run before the first scene. Nothing runs here: the entries are handed over as
 * delegates.
 */
namespace KZ.Core;

static class BootHooks
{
    /// <summary>
    /// Static state added to a class needs its reset listed here by hand; without
    /// Global.ResetStatics, for example, old OnResetNetworkManager subscribers would survive a
    /// reset.
    /// </summary>
    public static Hooks All => new()
    {
        StaticResets =
        [
            Global.ResetStatics,
            Bootstrappers.NetworkBootstrapper.ResetStatics,
            Resources.ResetStatics,
            ResourcePrefabCacher.ResetStatics,
            Data.Loading.NetObjectRegistery.ResetStatics,
            Data.Audio.AudioLoader.ResetStatics,
            Config.KZConfigResourceLoader.ResetStatics,
            KZContenidoBuild.Reiniciar,
            Loading.SceneLoader.ResetStatics,
            Loading.LoadScreenSystem.ResetStatics,
            Loading.KZPantallaCargaClasica.Reiniciar,
            Setup.GlobalSceneLoader.ResetStatics,
            Bootstrappers.PlatformBootstrapper.ResetStatics,
            Canal.KZAvisoLegal.Reiniciar,
            Platform.Utils.SystemMessenger.ResetStatics,
            GlobalManager.ResetStatics,
            PlayerPool.ResetStatics,
        ],
        BeforeFirstScene = [MissingTexts.Watch],
    };
}
