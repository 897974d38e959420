using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using Voriz;

namespace KZ.Show;

/// <summary>The end of a match; "--after" counts from the moment in which it is decided.</summary>
public sealed class Winners : GameScene
{
    public override string Name => "winner";
    public override string Shows => "the winner of a match under the party popper";
    public override string Stage => Arena.Key;

    public override bool Ready => GameManagerNew.Instance.Live() is { CurrentState: GameManagerNew.GameState.PostGame };

    public override void Build() { }

    protected override void Launch(string stage)
    {
        GameManagerNew.OnRoundStart += static () => Actor.CachedActors[^1].statusHandeler.Kill();
        LocalGame.EnterMany(2);
        LocalGame.Start(stage, GameModeEnum.Melee, wins: 1);
    }
}
