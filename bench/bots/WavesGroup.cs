using KZ.App;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Tour;

namespace Bench;

/// <summary>How hard the waves are: twenty games of two pilots on the arena.</summary>
sealed class WavesGroup : Group
{
    public override string Name => "waves";

    public override void Run()
    {
        var survived = Enumerable.Range(1, 20).Select(Play).ToList();
        Figure("two pilots survive the first wave", survived.Count(static waves => waves >= 1), "of 20", least: 16);
        Figure("two pilots survive all four", survived.Count(static waves => waves == 4), "of 20", 16, least: 2);
    }

    static int Play(int seed)
    {
        Dice.StartRun(seed);
        Engine.Start(GameStart.WithoutMenu(Arguments("-headless")));
        Physics.Parallel = false;
        GameStart.StepUntil(static () => GameStart.Done);
        var (survived, lost) = (0, false);
        KZWavesHooks.OnWaveEnded += (_, alive) => (survived, lost) = (alive ? survived + 1 : survived, !alive);
        using (new MatchPlan(Arena.Key, GameModeEnum.Waves, Players: 2, seed).Launch())
            GameStart.StepUntil(() => lost || survived == 4, 900);
        Engine.Close();
        return survived;
    }
}
