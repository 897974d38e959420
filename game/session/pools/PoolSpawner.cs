using KZ.Core;
using KZ.Game;
using Skein.Model;
using Skein.Objects;
using Wire;

namespace Skein.Pooling;

/// <summary>Takes items from the pool on its object at random times, on the server and while the round runs.</summary>
public sealed class PoolSpawner : Component
{
    /// <summary>The range of seconds between two items. A negative value leaves spawning to others.</summary>
    public float DelayMin, DelayMax;

    /// <summary>The full size of the box around the spawner in which items appear.</summary>
    public Vector3 RandomSpawnOffset;

    Pool? _Pool;
    float _timeSinceSpawn, _nextSpawnTime;
    bool _spawnStarted = true, _gameStarted;

    public bool AutoSpawns => DelayMin >= 0 && DelayMax >= 0;

    /// <summary>Whether spawning is allowed at all.</summary>
    public bool SpawnStarter { get => _spawnStarted; set => _spawnStarted = value; }

    public bool CanSpawn => _timeSinceSpawn > DelayMin && _spawnStarted;

    static NetModel? Model => Global.HasInstance ? Global.Instance.Model : null;

    public bool TrySpawn() => CanSpawn && ForceSpawn();

    /// <summary>Spawns an item whatever <see cref="CanSpawn"/> says. False when the pool is empty, and on a client.</summary>
    public bool ForceSpawn()
    {
        if (_Pool.Live()?.GetNext() is not { } item) return false;
        var dice = Dice.Shared;
        var share = new Vector3(dice.Range(-0.5f, 0.5f), dice.Range(-0.5f, 0.5f), dice.Range(-0.5f, 0.5f));
        item.GetItemObject().Transform.Position = Transform.Position + share * RandomSpawnOffset;
        item.PostSpawn();
        _timeSinceSpawn = 0;
        return true;
    }

    protected override void OnStarted()
    {
        if (!NetworkServer.active)
        {
            Enabled = false;
            return;
        }
        _Pool = Get<Pool>();
        DrawDelay();
        if (Model.Live() is not { } model) return;
        model.Subscribe<NetInt>(NetModelKeys.GAME_STATE, GameStateChanged);
        GameStateChanged(model.GetItem<NetInt>(NetModelKeys.GAME_STATE));
    }

    protected override void OnFrame()
    {
        if (!_gameStarted) return;
        _timeSinceSpawn += Clock.Delta;
        if (AutoSpawns && _timeSinceSpawn > _nextSpawnTime && TrySpawn()) DrawDelay();
    }

    protected override void OnDestroyed() => Model.Live()?.Unsubscribe<NetInt>(NetModelKeys.GAME_STATE, GameStateChanged);

    void GameStateChanged(NetInt? state) => _gameStarted = state?.Value == (int)GameManagerNew.GameState.Active;
    void DrawDelay() => _nextSpawnTime = Dice.Shared.Range(DelayMin, DelayMax);
}
