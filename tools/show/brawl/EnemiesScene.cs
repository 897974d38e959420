/*
 * Starts a game of waves whose wave is replaced by three bruisers of types 0, 1 and 2. The hooks
 * are static and must be filled before the game starts, since the waves read them as they run.
 */
using KZ.Content;
using KZ.Game;
using KZ.Game.Data;
using KZ.Gamemodes;

namespace KZ.Show;

/// <summary>The three wind-up toys come up to a player who does nothing; "--after" counts from their entrance.</summary>
public sealed class EnemiesScene : GameScene
{
    public override string Name => "enemies";
    public override string Shows => "the three kinds of enemy enter in a row, and go for the player";
    public override string Stage => Arena.Key;

    /// <summary>
    /// A second actor means that the first enemy has joined the player.
    /// </summary>
    public override bool Ready => Voriz.Actor.CachedActors.Count > 1;

    public override void Build() { }

    protected override void Launch(string stage)
    {
        KZWavesHooks.OnWavesInit += static () => KZWavesHooks.AISpawnInterval = null;
        KZWavesHooks.OverrideWave = static (_, _) => new Wave { bruisers = [new() { type = 0 }, new() { type = 1 }, new() { type = 2 }] };
        // Indices 0, 1 and 2 give x = -2, 0 and 2. Each call also puts the first actor back at z =
        // -3, opposite the row.
        KZWavesHooks.ResolveAISpawn = static (int index, int _, int _, out Vector3 position, out Quaternion rotation, out Transform? anchor) =>
        {
            Voriz.Actor.CachedActors[0].bodyHandeler.PlaceAt(new Vector3(0, 0.3f, -3));
            position = new Vector3(2 * index - 2, 0, 0);
            rotation = Maths.FromEuler(0, 180, 0);
            anchor = null;
            return true;
        };
        LocalGame.Start(stage, GameModeEnum.Waves, wins: 1);
    }
}
