/*
 * Starts the game in its practice map and, after each scene that loads, opens the debug window at
 * the tab asked for.
 */
using KZ.App;
using KZ.DebugTools;

namespace KZ.Show;

public sealed class SandboxScene : ShowScene
{
    public override string Name => "sandbox";
    public override string Shows => "the developers' practice mat; -tab N opens its window, -stage KEY takes a stage for the mat";

    public override bool Ready => KZDebugMap.Instance is { Ready: true };

    /// <summary>
    /// Passes the word after "-stage" on behind the map's option; without "-stage" nothing is
    /// added.
    /// </summary>
    public override EngineOptions Options(params string[] arguments) =>
        GameStart.Options([.. arguments, KZDebugMap.Option, .. arguments.SkipWhile(static word => word != "-stage").Skip(1).Take(1)])
            .Before(() => Scenes.Loaded += (_, _) => Build());

    public override void Build()
    {
        if (KZDebugMap.Instance != null && int.TryParse(Given("-tab"), out var tab))
            (KZDebugMap.Instance._tab, KZDebugMap.MenuOpen) = (tab, true);
    }
}
