/*
 * Plays the stage with the pits through its modes: melee, waves and free play. It checks start
 * points, the timing of the hatches, the way enemies come in, the swing doors, the pools that take
 * things back, and the floating toys. Tests place bruisers and bodies by coordinates, let
 * simulated time run and compare positions or states with ranges. OpenPits and Enemies are
 * computed from the scene at the moment of the call, so they must be read again after time has
 * passed.
 */
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Utils.Spawn;
using KZ.Show;
using Skein.Pooling;
using Tests.game.rules;
using Voriz;

namespace Tests.content.works;

public sealed class ChuteTests : MatchTest
{
    /// <summary>The x of the pits that have a hatch hanging down.</summary>
    static float[] OpenPits => [.. Find.All<Hatch>().Where(static hatch => hatch.Get<HingeJoint>()!.Angle > 45)
        .Select(static hatch => MathF.Round(hatch.Transform.Position.X / 4.5f) * 4.5f).Distinct()];

    /// <summary>
    /// Dead actors can still be in the cache, so they are filtered out here. The test of the doors
    /// relies on that to count an enemy once.
    /// </summary>
    static List<Actor> Enemies => [.. Actor.CachedActors.Where(static actor => actor.IsAI && actor.actorState != Actor.ActorState.Dead)];

    /// <summary>
    /// Only two players in plain melee get the short row of two points. A third player, or the crew
    /// mode with two, gets eight points over 11.2.
    /// </summary>
    [Theory]
    [InlineData(GameModeEnum.Melee, 2, 2, 6.4f)]
    [InlineData(GameModeEnum.Melee, 3, 8, 11.2f)]
    [InlineData(GameModeEnum.CrewMelee, 2, 8, 11.2f)]
    public void Two_players_alone_start_well_apart_and_all_others_anywhere_in_the_row(GameModeEnum mode, int players, int starts, float apart)
    {
        Play(Chute.Key, mode, players);
        float[] row = [.. Find.All<KZSpawnPoint>().Where(static point => point.Enabled && point.SpawnPointType == SpawnPoints.Start)
            .Select(static start => start.Transform.Position.X).Order()];
        Assert.Equal(starts, row.Length);
        Assert.Equal(apart, row[^1] - row[0], 0.01f);
    }

    [Fact]
    public void A_button_opens_its_pit_after_a_warning_and_the_hatches_shut_on_their_hinges()
    {
        Play(Chute.Key, GameModeEnum.Melee, players: 3);
        // Notes where each hinge is while the hatches are shut, as the reference for the swing
        // below.
        var hinges = Find.All<Hatch>().ConvertAll(static hatch => (hatch, hatch.Hinge));
        var (victim, presser) = (Bruiser(0), Bruiser(1));
        Seconds(7.5);
        victim.Put(new(4.2f, 1.3f, 6));
        presser.Put(new(2.9f, 2.5f, -2.2f), facing: -Vector3.UnitZ);
        presser.Steer(-Vector3.UnitZ);
        presser.Press(KZ.NetworkedInput.InputState.INPUT_GRAB_LEFT);
        Until(static () => Find.All<Hatch>().Exists(static hatch => hatch.Threatens), 3);
        // The threat must last longer than these 1.2 seconds and end in an open pit within the
        // next 1.2.
        Seconds(1.2);
        Assert.Empty(OpenPits);

        Seconds(1.2);
        // OpenPits rounds a hatch to the nearest multiple of 4.5 and drops doubles. A hatch at x
        // 3.6, for example, gives 0.8, rounds to 1 and counts as pit 4.5, so two hatches of one
        // pit yield one entry.
        Assert.Equal([4.5f], OpenPits);
        for (var step = 0; step < 190; step++)
        {
            Steps(1);
            // Checked after each single step, because a hinge that jumps out and springs back
            // would be missed by a look at the end.
            Assert.All(hinges, static pair => Assert.InRange(Vector3.Distance(pair.hatch.Hinge, pair.Hinge), 0, 0.1f));
        }
        Assert.True(victim == null);
        Assert.DoesNotContain(4.5f, OpenPits);
    }

    [Fact]
    public void In_waves_a_throw_opens_the_nearest_pit_for_three_seconds_and_paths_avoid_it()
    {
        Play(Chute.Key, GameModeEnum.Waves, players: 1);
        // The death of the only player would end the stage in the middle of the loop.
        Bruiser(0).statusHandeler.invulnerable = true;
        // A target at 3 is 1.5 from pit 4.5 and 3 from pit 0. The target at 2.25 lies exactly
        // halfway and must go to 0, and -40 lies far outside the row and must still find the last
        // pit.
        foreach (var (target, pit) in ((float, float)[])[(3, 4.5f), (2.25f, 0), (-40, -4.5f)])
        {
            Seconds(0.3);
            var onHatch = new Vector3(pit + 0.95f, 1.3f, 4);
            KZChuteOleadas.AvisarLanzamiento(new(target, 2, 0));
            Seconds(1.2);
            Assert.Equal([pit], OpenPits);
            // While the pit is open the navigation mesh has no point within 0.3 of the hatch. Once
            // it has shut, the same query must succeed again.
            Assert.False(NavMesh.NearestPoint(onHatch, 0.3f, out _));

            Seconds(3.2);
            Enemies.ForEach(static enemy => enemy.bodyHandeler.PlaceAt(new(9.8f, 2.8f, -2.3f)));
            Assert.Empty(OpenPits);
            Assert.True(NavMesh.NearestPoint(onHatch, 0.3f, out _));
        }
    }

    [Fact]
    public void Enemies_come_through_both_doors_to_the_catwalk_and_nothing_of_the_waves_outlives_the_stage()
    {
        Play(Chute.Key, GameModeEnum.Waves, players: 1);
        // Holds when each enemy was first seen, on which side (true for positive x), and how many
        // seconds each took.
        var (born, doors, arrived) = (new Dictionary<Actor, double>(), new HashSet<bool>(), new List<double>());
        while (arrived.Count < 8)
        {
            Seconds(0.1);
            Bruiser(0).Put(new(2.25f, 1.5f, 7.7f));
            foreach (var enemy in Enemies)
            {
                var at = enemy.bodyHandeler.Hips.Position;
                // TryAdd succeeds only at the first sight of an enemy, so the side is taken from
                // where he came in and not from where he walked later.
                if (born.TryAdd(enemy, Clock.Now)) doors.Add(at.X > 0);
                // An enemy short of the catwalk is passed over for 15 seconds. After that he is
                // recorded too, and his time then breaks the upper bound of 14.9, so a stuck enemy
                // fails the test instead of hanging it.
                if (at.Z < -0.4f && Clock.Now - born[enemy] < 15) continue;

                arrived.Add(Clock.Now - born[enemy]);
                // Killing him takes him out of Enemies, so he is not recorded a second time.
                enemy.statusHandeler.TryKill(true);
            }
        }
        Assert.All(arrived, static seconds => Assert.InRange(seconds, 0.5, 14.9));
        Assert.Equal(2, doors.Count);

        Kill(0);
        Until(static () => Scenes.Active.Name != Chute.Key || KZChuteOleadas.Instancia == null, 60);
        // The hook is static and would carry over into the next stage if it were not cleared.
        Assert.True(KZChuteOleadas.Instancia == null && KZWavesHooks.ResolveAISpawn is null);
    }

    [Fact]
    public void A_swing_door_lets_a_bruiser_out_and_locks_again_also_across_the_full_circle()
    {
        Play(Chute.Key, GameModeEnum.Melee, players: 2);
        var door = Find.All<OnTriggerStayUnlockRotation>().Single(static door => door.Transform.Position.X < 0).TargetJoint!;
        // For way 1 the bruiser starts at z -5.6 and walks up, for -1 at z -3.6 and walks down.
        // Multiplying by way lets one condition serve both directions.
        foreach (var way in (float[])[1, -1])
        {
            Assert.Equal(default, door.Limits);
            Bruiser(0).Put(new(-4.5f, 2.5f, -4.6f - way));
            Bruiser(0).Steer(Vector3.UnitZ * way);
            Until(() => (Bruiser(0).bodyHandeler.Hips.Position.Z + 4.6f) * way > 0.7f, 3);
            Bruiser(0).Steer(default);
            Bruiser(0).Put(new(7, 2.5f, -2));
            Seconds(0.6);
            // Default limits stand for the locked door. They must differ while it swings and come
            // back within four seconds once the bruiser has been moved away.
            Assert.NotEqual(default, door.Limits);
            Until(() => door.Limits == default, 4);
        }
    }

    [Theory]
    [InlineData(Chute.Key, 0, -1.4f, 3)]
    [InlineData(Incinerator.Key, 0, -0.9f, 6.6f)]
    public void A_held_thing_returns_to_its_pool_without_its_holder_and_comes_out_whole_fifty_times(string key, float x, float y, float z)
    {
        Play(key, GameModeEnum.Libre, players: 1);
        var spawners = Find.All<PoolSpawner>();
        // With the starters off, only ForceSpawn brings a thing out, which the Single below
        // depends on.
        spawners.ForEach(static spawner => spawner.SpawnStarter = false);
        var (pool, holder) = (spawners[0].Get<Pool>()!, new GameObject("Holder"));
        holder.Add<Body>().UsesGravity = false;
        var shape = new Dictionary<Body, (Vector3, Quaternion)>();
        for (var i = 0; i < 50; i++)
        {
            Assert.True(spawners[0].ForceSpawn());
            var item = pool._Pool.Single(static thing => thing.Get<PooledSyncItem>()!.Active);
            var bodies = item.GetAllInChildren<Body>();
            Steps(2);
            foreach (var body in bodies.Skip(1))
            {
                // Only the first appearance of a body is stored, as its offset from the first body
                // and its rotation. Later rounds are compared with that, so damage that builds up
                // over reuse shows.
                shape.TryAdd(body, (body.Position - bodies[0].Position, body.Rotation));
                Assert.InRange(Vector3.Distance(shape[body].Item1, body.Position - bodies[0].Position), 0, 0.02f);
                // A quaternion and its negative are the same rotation, so only the size of the dot
                // product counts.
                Assert.InRange(MathF.Abs(Quaternion.Dot(shape[body].Item2, body.Rotation)), 0.999f, 1.001f);
            }
            Assert.All(bodies, static body => Assert.True(!body.Kinematic && body.Spin.Length() < 0.5f));

            var shift = new Vector3(x, y + 1, z) - bodies[0].Position;
            // All parts move by one shared shift, which keeps the thing's shape, and get a spin
            // that must be gone when it next comes out.
            foreach (var body in bodies) (body.Position, body.Spin) = (body.Position + shift, new(3, 9, 0));
            holder.Get<Body>()!.Position = bodies[0].Position;
            var grip = holder.Add<FixedJoint>(joint => joint.Connected = bodies[0]);
            // All items being free means the held one went back too. The joint to the holder must
            // not survive that.
            Until(() => pool.FreeItems == pool.PoolCount, 2);
            Steps(1);
            Assert.True(grip == null);
        }
    }

    [Fact]
    public void Toys_bob_in_the_sink_and_come_back_from_the_press()
    {
        Play(Chute.Key, GameModeEnum.Libre, players: 1);
        // One toy starts above the sink, the other below the floor at the press. After six seconds
        // the first must float in a narrow band and the second be back above 1.2.
        var toys = Find.All<PushVolumeClient>().ConvertAll(static toy => toy.Get<Body>()!);
        (toys[0].Position, toys[1].Position) = (new(0, 2, 11), new(0, -1, 3));
        Seconds(6);
        Assert.InRange(toys[0].Position.Y, -3.5f, -2.6f);
        Assert.InRange(toys[1].Position.Y, 1.2f, 3);
    }
}
