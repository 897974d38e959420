/*
 * Plays a whole game of four waves with the player pinned to one post, then starts a melee on
 * another stage in the same process. An enemy is killed once he comes near the post, so a wave can
 * end only if all its enemies find their way. The second half checks that the static hooks and
 * settings of the waves are cleared.
 */
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Show;
using Tests.game.props;
using Tests.game.rules;
using Voriz;

namespace Tests.content.works;

public sealed class WorksWavesTests : MatchTest
{
    [Theory]
    [InlineData(Vents.Key, 0, Vents.Top, 0)]
    [InlineData(Chute.Key, 2.25f, KZChuteOleadas.AlturaViga, 7.7f)]
    public void All_four_waves_find_the_player_and_the_next_melee_knows_nothing_of_them(string stage, float x, float y, float z)
    {
        var (post, survived) = (new Vector3(x, y, z), 0);
        KZWavesHooks.OnWaveEnded += (_, alive) => survived += alive ? 1 : 0;
        LocalGame.EnterMany(1);
        LocalGame.Start(stage, GameModeEnum.Waves, wins: 1);
        UntilRound();
        // Four waves must be survived within 180 seconds of simulated time, looked at every 0.2
        // seconds.
        for (var end = Clock.Now + 180; survived < 4; Seconds(0.2))
        {
            Assert.True(Clock.Now < end, $"Somebody of wave {survived + 1} never came.");
            Bruiser(0).Put(post);
            // FindAll returns a new list, so a kill that changes the cache does not disturb this
            // loop.
            foreach (var enemy in Actor.CachedActors.FindAll(static actor => actor.IsAI))
                if (Vector3.Distance(enemy.bodyHandeler.Hips.Position, post) < 2.5f) enemy.statusHandeler.TryKill(true);
        }
        UntilMenu();
        // The arena sets these three for itself.
        Assert.False(KZIATrepar.MapaActivo || KZIATrepar.Avanzada || KZWavesHooks.AISpawnInterval is not null);

        Play(Arena.Key, GameModeEnum.Melee, players: 2);
        // The post belongs to the old stage, so a walkable point found there would be a leftover
        // of its navigation mesh.
        Assert.False(KZIATrepar.CaidaAmplia || NavMesh.NearestPoint(post, 0.2f, out _));
        Assert.All((Delegate?[])[KZWavesHooks.ResolveAISpawn, KZWavesHooks.OverrideWave, KZWavesHooks.BeforeWaveSpawn], Assert.Null);
        Assert.Empty(Actor.PushVolumeCacher.Volumes);
    }
}
