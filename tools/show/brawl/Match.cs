using KZ.Content;
using KZ.Game;
using KZ.Game.Tool;
using KZ.Gamemodes;
using KZ.Tour;

namespace KZ.Show;

/// <summary>
/// A line of the tour, to look at. "--after" counts from the start of the round, the pilots begin ten seconds later; with "--won"
/// it counts from the moment in which the first round is decided.
/// </summary>
public sealed class Match : GameScene
{
    MatchPlan plan = new(Arena.Key, GameModeEnum.Melee, 8, 1);

    public override string Name => "match";

    public override string Shows =>
        "a match of pilots, who begin 10 s into the round; --stage KEY, --mode ID, --players N, --seed S, --night 0|1, --angle N, --won";

    public override string Stage => plan.Stage;

    public override double Patience => IsAboutTheEnd ? 400 : base.Patience;

    public override bool Ready => GameManagerNew.Instance.Live()?.CurrentState
        == (IsAboutTheEnd ? GameManagerNew.GameState.PostGame : GameManagerNew.GameState.Active);

    static bool IsAboutTheEnd => Application.Arguments.Contains("--won");

    public override EngineOptions Options(params string[] arguments)
    {
        plan = new TourOptions(arguments).Plans()[0];
        Dice.StartRun(plan.Seed);
        return base.Options(arguments);
    }

    public override void Build() { }

    protected override void Launch(string stage)
    {
        if (int.TryParse(Given("--night"), out var night)) KZNightMode.ForceNight = night;
        if (int.TryParse(Given("--angle"), out var angle)) Core.Global.Instance.Run(TurnCamera(angle));
        plan.Launch();
    }

    IEnumerator<Wait> TurnCamera(int times)
    {
        yield return Wait.Until(() => Ready);
        for (; times > 0; times--)
        {
            CMVcamTargeter.RequestCycleAngle();
            yield return 0.1f;
        }
    }
}
