namespace KZ.Core;

static class BootHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            Global.ResetStatics,
            Bootstrappers.NetworkBootstrapper.ResetStatics,
            Resources.ResetStatics,
            Loading.SceneLoader.ResetStatics,
            GlobalManager.ResetStatics,
        ],
    };
}
