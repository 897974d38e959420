/*
 * Starts the game in its demo mode and, with -players, moves on to the second page and adds that
 * many players. Options hooks Build to scene loading, so it runs after each load and does nothing
 * where there is no DemoSetup or no valid number.
 */
using KZ.App;
using KZ.UI.Menu;

namespace KZ.Show;

public sealed class DemoScene : ShowScene
{
    public override string Name => "demo";
    public override string Shows => "the kiosk's first page; with -players N so many have joined on the second";

    public override EngineOptions Options(params string[] arguments) =>
        GameStart.Options([.. arguments, "-nointro", DemoSetup.Option]).Before(() => Scenes.Loaded += (_, _) => Build());

    public override bool Ready => GameStart.Done;

    public override void Build()
    {
        if (Find.First<DemoSetup>() is not { } setup || !int.TryParse(Given("-players"), out var players)) return;
        setup.Run(Join());

        IEnumerator<Wait> Join()
        {
            // The demo logic is started only once the game's own start is done, and the players
            // are added after it.
            yield return Wait.Until(static () => GameStart.Done);
            setup.StartDemoLogic(force: false);
            for (var slot = 0; slot < players; slot++) Find.First<DemoCostumeApplicator>()!.AddPlayer(slot);
        }
    }
}
