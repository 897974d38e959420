using Costumes;
using KZ.Game.Data;
using KZ.Networking.Components.Server;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Networking.Utils.Spawn;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Voriz;
using Wire;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace KZ.Game;

// The beginning of a wave: dead players respawn, then the enemies enter.
partial class GameMode_Waves
{
    const float MessageHeight = -140, _spawnPointFullDelay = 2;

    /// <summary>
    /// The number of tries after which locked spawn points are used too, and if there are none, any of the players' points.
    /// </summary>
    const int PatientTries = 3;

    IEnumerator<Wait> PlayWave(WavesData data)
    {
        var generation = _spawnGeneration;
        var wave = KZWavesHooks.ApplyOverrideWave(_roundCounter, OleadaDeRonda(_roundCounter));
        foreach (var enemy in _aiActors.Where(static enemy => enemy != null)) NetworkServer.Destroy(enemy.GameObject);
        _aiActors.Clear();
        // Enemies that were destroyed alive are still recorded as alive.
        _aiNetPlayers.ForEach(static record => record.Alive = false);

        yield return Wait.For(RespawnPlayers());
        if (KZWavesHooks.WaitBeforeSpawn(_roundCounter) is { } preparing) yield return Wait.For(preparing);
        if (generation != _spawnGeneration) yield break;
        Announce(wave, _roundCounter);
        yield return Wait.For(SpawnEnemies(data, wave.bruisers));
    }

    /// <summary>Announces a wave to everybody. A stage that keeps the wave asleep at first may announce it again.</summary>
    public static void Announce(Wave wave, int round)
    {
        if (wave.beginCode != "") SendMessage($"<{wave.beginCode}:{round + 1}>", MessageHeight, wave.beginColour);
    }

    IEnumerator<Wait> RespawnPlayers()
    {
        var used = new List<SkeinSpawnPosition>();
        var anyBack = false;
        for (var tries = 0; ; tries++)
        {
            // Players who have joined since come too. Those who still load wait for the next wave.
            var fallen = Players.FindAll(static player => !player.Alive && TakesPart(player) && KZNetUtils.GetMember(player) is { Loaded: true });
            var back = fallen.Count(player => Respawn(player, Needs(SpawnPointTypes.Player, tries), used));
            anyBack |= back > 0;
            if (back < fallen.Count) yield return 1f;
            GameModeUtils.Unlock(used);
            if (back == fallen.Count) break;
        }
        if (!anyBack) yield break;
        SendMessage("<WAVES_PLAYER_RESPAWN>", MessageHeight, Colour.White);
        yield return 4f;
    }

    bool Respawn(NetBruiser player, SpawnParams needs, List<SkeinSpawnPosition> used)
    {
        if (player.Instance != null) NetworkServer.Destroy(player.Instance);
        // All points may be taken. That is no error, so it is checked before anything can log one.
        if (!HasPoint(needs) || KZNetUtils.RespawnPlayer(player, out var point, needs).Live() is not { } figure) return false;
        used.Add(point!);
        player.Alive = true;
        Publish(player);
        NetworkServer.Spawn(figure);
        InitBruiser(player);
        BruiserSpawned(player, figure.Get<Actor>()!);
        return true;
    }

    IEnumerator<Wait> SpawnEnemies(WavesData data, List<BruiserSetup> enemies)
    {
        var generation = _spawnGeneration;
        var interval = KZWavesHooks.GetAISpawnInterval(enemies.Count);
        var used = new List<SkeinSpawnPosition>();
        for (var (i, tries) = (0, 0); i < enemies.Count && generation == _spawnGeneration;)
        {
            var record = FreeRecord();
            var type = Math.Max(enemies[i].type, -1);
            if (!KZWavesHooks.TryResolveAISpawn(i, enemies.Count, type, out var position, out var rotation, out var anchor))
            {
                if (SpawnManager.Live()?.RetrieveSpawnPointForPlayer(record, Needs(SpawnPointTypes.AI, tries++)).Live() is not { } point)
                {
                    yield return _spawnPointFullDelay;
                    GameModeUtils.Unlock(used);
                    continue;
                }
                used.Add(point);
                (position, rotation) = (point.Position, point.Rotation);
            }
            Dress(record, enemies[i], data);
            if (data.GetSpawnObject(type).Live()?.Instantiate(position, rotation) is { } figure) Enter(record, figure, anchor);
            tries = 0;
            if (++i < enemies.Count && interval > 0) yield return interval;
        }
        GameModeUtils.Unlock(used);
    }

    static SpawnParams Needs(SpawnPointTypes kind, int tries)
    {
        var needs = GameModeUtils.PointsOf(kind | SpawnPointTypes.RespawnPoint, PARMVALUES.KZ_SPAWNTEAM_OPEN);
        if (tries < PatientTries) return needs;
        needs.AddParam(new SpawnParam<bool>(PARAMKEYS.KZ_SPAWNPARAM_FREE, false));
        needs.AddParam(new SpawnParam<bool>(PARAMKEYS.KZ_SPAWNPARAM_OVERRIDE, false));
        if (HasPoint(needs)) return needs;
        needs.ChangeParam(PARAMKEYS.KZ_SPAWNPARAM_TYPE, SpawnPointTypes.Player);
        needs.ChangeParam(PARAMKEYS.KZ_SPAWNPARAM_TEAM, PARMVALUES.KZ_SPAWNTEAM_DONTCARE);
        return needs;
    }

    static bool HasPoint(SpawnParams needs) => KZServerSpawnManager.GetMatchingPoints(needs, overrideFree: false, out _).Any();

    NetBruiser FreeRecord()
    {
        if (_aiNetPlayers.Find(static record => !record.Alive) is { } free) return free;
        var number = AI_CONTROLLER_STARTIDEX + _aiNetPlayers.Count;
        _aiNetPlayers.Add(new NetBruiser(number, new NetCostume(), Colour.White, Colour.White, KZNetUtils.NoCrew, NetPlayer.PlayerType.AI));
        _aiNetPlayers[^1].Alive = false;
        return _aiNetPlayers[^1];
    }

    void Dress(NetBruiser record, BruiserSetup setup, WavesData data)
    {
        var pool = CostumePool.I.Live();
        var preset = setup.costumeFallback ? data.GetRandomCostume() : setup.costume;
        var costume = pool.Live()?.m_CostumePresetDatabase.Live()?.GetCostumeByPresetName(preset ?? "") ?? pool.Live()?.GetCostumeEntry(0);
        record.Costume = new NetCostume(costume ?? new CostumeSaveEntry()) { Voice = Actor.GetRandomVoice(player: false, ai: true) };

        var tin = new Colour(0.5f, 0.5f, 0.5f);
        var colours = colorDatabase.Live()?.GetColorOjectWithID((ushort)(setup.colour < 0 ? data.GetRandomColour() : setup.colour))?.Colors;
        (record.PrimaryColor, record.CostumeColor) = (colours is [var first, ..] ? first : tin, colours is [_, var second, ..] ? second : tin);

        var crew = setup.crewID < 0 ? WavesData.DEFAULT_AI : setup.crewID;
        if (record.CrewId != crew && Players.Contains(record)) KZNetUtils.RemoveBruiserFromCrew(record);
        record.CrewId = crew;
    }

    void Enter(NetBruiser record, GameObject figure, Transform? anchor)
    {
        var actor = figure.Get<Actor>()!;
        record.Instance = figure;
        record.Alive = true;
        actor.ControlledBy = Actor.ControlledTypes.AI;
        actor.playerID = -1;
        actor.IsAI = true;
        (actor.controllerID, actor.crewID) = (record.ControllerId, record.CrewId);
        // The driver has tuned the enemy for one player.
        if (actor._aiProfile != null) actor._aiProfile.ProcessActor(actor, Players.Count(TakesPart), difficultyModifer: 1);
        if (Players.Contains(record)) Publish(record);
        else _Model.Add(NetModelKeys.NET_PLAYERS, record);
        NetworkServer.Spawn(figure);
        KZNetUtils.SetBruisersCrew(record);
        _aiActors.Add(actor);
        BruiserSpawned(record, actor);
        KZWavesHooks.NotifyAISpawned(actor, anchor);
    }
}
