/*
 * Plays whole wave games with computer-steered pilots and counts how many waves they survive. Each
 * game has its own engine and seed, and ends at the first loss, after four waves or when time is
 * up.
 */
using KZ.App;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Tour;

namespace Bench;

/// <summary>How hard the waves are: twenty games on the arena each for one, two and four pilots.</summary>
sealed class WavesGroup : Group
{
    public override string Name => "waves";

    public override void Run()
    {
        foreach (var pilots in (int[])[1, 2, 4])
        {
            // Every number of pilots meets the same seeds, 1 to 20.
            var survived = Enumerable.Range(1, 20).Select(seed => Play(pilots, seed)).ToList();
            Figure($"pilots: {pilots}, the first wave survived", survived.Count(static waves => waves >= 1), "of 20", least: 16);
            // Bounded on both sides: above 12 the waves are too easy, below 4 too hard.
            Figure($"pilots: {pilots}, all four survived", survived.Count(static waves => waves == 4), "of 20", 12, least: 4);
        }
    }

    static int Play(int pilots, int seed)
    {
        Dice.StartRun(seed);
        Engine.Start(GameStart.WithoutMenu(Arguments("-headless")));
        Physics.Parallel = false;
        GameStart.StepUntil(static () => GameStart.Done);
        var survived = 0;
        var lost = false;
        KZWavesHooks.OnWaveEnded += (_, alive) => (survived, lost) = (alive ? survived + 1 : survived, !alive);
        // The launched match is disposed of at the end of this block, before the engine closes.
        using (new MatchPlan(Arena.Key, GameModeEnum.Waves, pilots, seed).Launch())
            GameStart.StepUntil(() => lost || survived == 4, 900);
        Engine.Close();
        return survived;
    }
}
