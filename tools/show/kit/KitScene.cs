/*
 * Plays a real eight-player local melee on the stage named by --stage, or on the sampler. Launch
 * registers both show stages before starting the match by key; Build stays empty because the match
 * brings its own stage.
 */
using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Show;

public sealed class KitScene : GameScene
{
    public override string Name => "kit";
    public override string Shows => "a stage with one of everything that the kit builds; its machinery gives way within 20 s; or --stage SeeSaw";
    public override string Stage => Given("--stage") ?? Sampler.Key;
    public override bool Ready => Game.GameManagerNew.Instance.Live() is { CurrentState: Game.GameManagerNew.GameState.Active };

    public override void Build() { }

    protected override void Launch(string stage)
    {
        Sampler.Register();
        SeeSaw.Row.Register();
        LocalGame.EnterMany(8);
        LocalGame.Start(stage, GameModeEnum.Melee);
    }
}
