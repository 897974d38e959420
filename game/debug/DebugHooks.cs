namespace KZ.Core;

static class DebugHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            PostCompileInfo.ResetStatics,
            DevelopmentTestServer.ResetStatics,
            DevelopmentTestServerUI.ResetStatics,
            DebugTools.DebugManager.ResetStatics,
            DebugTools.KZDebugMap.ResetStatics,
            DebugTools.KZPruebaZombi.ResetStatics,
            Game.TimeManager.ResetStatics,
            SVN.ResetStatics,
            TortoiseSVN.ResetStatics,
            BeatSynchronizer.ResetStatics,
            AssetLoadDiagnostics.ResetStatics,
        ],
        BeforeFirstScene = [PostCompileInfo.Init, AssetLoadDiagnostics.OnStartUp],
    };
}
