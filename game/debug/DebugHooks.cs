namespace KZ.Core;

static class DebugHooks
{
    public static Hooks All => new()
    {
        StaticResets = [PostCompileInfo.ResetStatics],
        BeforeFirstScene = [PostCompileInfo.Init],
    };
}
