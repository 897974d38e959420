/*
 * Gathers the debug classes' start-up work in one value: resets of static state, and steps for
 * before and after the first scene.
 */
namespace KZ.Core;

static class DebugHooks
{
    /// <summary>
    /// Each read builds a new value; its entries are method references, so reading runs none of
    /// them.
    /// </summary>
    public static Hooks All => new()
    {
        StaticResets =
        [
            PostCompileInfo.ResetStatics,
            DevelopmentTestServer.ResetStatics,
            DevelopmentTestServerUI.ResetStatics,
            DebugTools.DebugManager.ResetStatics,
            DebugTools.DebugVariables.ResetStatics,
            LV.GUIDebugTool.ResetStatics,
            DebugTools.KZDebugMap.ResetStatics,
            DebugTools.KZPruebaZombi.ResetStatics,
            Game.TimeManager.ResetStatics,
            AssetLoadDiagnostics.ResetStatics,
        ],
        BeforeFirstScene = [PostCompileInfo.Init, AssetLoadDiagnostics.OnStartUp],
        AfterFirstScene = [DebugTools.DebugVariables.Init],
    };
}
