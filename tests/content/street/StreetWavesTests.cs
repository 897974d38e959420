/*
 * Plays the waves mode on the street stage and checks how the director puts waves to sleep in
 * garages, wakes them and announces them. The tests share one way in, which starts a match for a
 * single player, waits for the round and stops the traffic. From there they move the player or
 * call the director and the static wave hooks directly. Path finding is checked on the same stage,
 * with a garage door shut and then open.
 */
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Show;
using KZ.Stages.Street;
using Tests.game.rules;
using Voriz;
using static KZ.Stages.Street.StreetRondasManager;

namespace Tests.content.street;

public sealed class StreetWavesTests : MatchTest
{
    static List<Actor> Enemies => Actor.CachedActors.FindAll(static actor => actor.IsAI && actor.actorState != Actor.ActorState.Dead);

    static StreetRondasManager Begin()
    {
        LocalGame.EnterMany(1);
        LocalGame.Start(StreetsRemake.Key, GameModeEnum.Waves, wins: 1);
        UntilRound();
        Find.First<KZStreetTrafico>()!.activo = false;
        return Find.First<StreetRondasManager>()!;
    }

    [Fact]
    public void Each_wave_sleeps_in_its_garage_until_the_player_comes_and_then_finds_him()
    {
        var (director, costumes) = (Begin(), new List<string>());
        // The index of each pair is the round, its values are the garage's x and the size of the
        // wave. The sizes 1, 2, 3 and 4 add up to the ten costumes compared at the end.
        foreach (var (round, (x, count)) in ((ValueTuple<float, int>[])[(0, 1), (-22, 2), (22, 3), (0, 4)]).Index())
        {
            Bruiser(0).Put(new(x, 0, -1));
            Until(() => director.Ronda == round && director.EnemigosDormidos == count, 30);
            var door = director.ZonaActual!.garaje!;
            Seconds(2);
            // Round 3 returns to the garage at x 0 that round 0 has opened, so its door already
            // stands open while the wave still sleeps.
            Assert.Equal((Estado.Armada, round == 3), (director.EstadoActual, door.Abierta));
            Assert.All(Enemies, enemy => Assert.True(enemy.bodyHandeler.Hips.Position - new Vector3(x, 0, 0) is { X: > -5 and < 5, Z: > 7.5f }));
            costumes.AddRange(Enemies.Select(static enemy => string.Join(' ', enemy.Costume!.CostumeSaveItemList)));

            var post = new Vector3(x, 0, 2);
            Bruiser(0).Put(post);
            Seconds(0.9);
            Assert.Equal((Estado.Activa, count, true), (director.EstadoActual, director.EnemigosDespiertos, door.Abierta));
            // The player is put back on his post at each check, and an enemy is killed only within
            // 2.5 m of it. The wave can therefore end only if its enemies find their way out to
            // him.
            Until(() =>
            {
                Bruiser(0).Put(post);
                foreach (var enemy in Enemies.Where(enemy => Vector3.Distance(enemy.bodyHandeler.Hips.Position, post) < 2.5f))
                    enemy.statusHandeler.TryKill(true);
                return Enemies.Count == 0;
            });
            Assert.DoesNotContain(door.GetAllInChildren<Collider>(), static slat => slat.Enabled && slat.Bounds.Min.Y < 1.8f);
        }
        Assert.Equal(10, costumes.Distinct().Count());

        UntilMenu();
        // The hooks are static and outlive the match, so one left set here would still act in the
        // next match.
        Assert.All((Delegate?[])[KZWavesHooks.ResolveAISpawn, KZWavesHooks.OverrideWave, KZWavesHooks.BeforeWaveSpawn, KZWavesHooks.AISpawnInterval],
            Assert.Null);
    }

    [Fact]
    public void Where_a_wave_sleeps_is_said_again_until_somebody_has_woken_it()
    {
        var director = Begin();
        Listen();
        Seconds(65);
        Assert.Equal(["<WAVES_BEGIN_MIDDLE:1>", "<WAVES_BEGIN_MIDDLE:1>", "<WAVES_BEGIN_MIDDLE:1>"], Banners);
        director.ActivarZona();
        Seconds(25);
        Assert.Equal(3, Banners.Count);
    }

    [Fact]
    public void Big_enemies_stand_side_by_side_and_those_without_a_point_round_one()
    {
        var director = Begin();
        director.nombresLuchadorGrande = ["", "CHEEKY"];
        KZWavesHooks.WaitBeforeSpawn(7);
        var zone = director.ZonaActual!;
        Vector3 PlaceOf(int index, int type) => KZWavesHooks.TryResolveAISpawn(index, 9, type, out var at, out _, out _) ? at : new(float.NaN);

        // The first and third call have the same arguments but different results, so the sideways
        // step comes from a count kept between calls. Types 1 and 2 share that count.
        Assert.Equal([0, 2.2f, -2.2f, 4.4f],
            ((int[])[1, 2, 1, 2]).Select(type => MathF.Round(zone.puntoLuchadorGrande!.PointToLocal(PlaceOf(0, type)).X, 2) + 0));
        Assert.Equal(zone.puntosAparicion[3]!.Position, PlaceOf(3, 0));
        Assert.True(Vector3.Distance(zone.puntosAparicion[1]!.Position + new Vector3(MathF.Cos(7.4f), 0, MathF.Sin(7.4f)) * 0.7f, PlaceOf(5, 0)) < 1e-3f);

        director.zonaPorRonda = [5];
        KZWavesHooks.WaitBeforeSpawn(0);
        // A declined spawn gives NaN here. The comparison still holds because Equals, unlike ==,
        // takes NaN as equal to NaN.
        Assert.Equal((Estado.Activa, float.NaN), (director.EstadoActual, PlaceOf(0, 0).X));
    }

    [Fact]
    public void Paths_lead_into_every_room_and_up_to_the_roofs_but_not_through_a_shut_door()
    {
        var door = Begin().zonas[2]!.garaje!;
        Assert.All((Vector3[])[new(-11, 0.12f, 9), new(11, 0.12f, 9), new(-10, 2.82f, 9), new(12, 2.82f, 9)], static room => Assert.True(Reached(room)));
        Assert.False(Reached(new(22, 0.12f, 10)));
        door.Abrir();
        Seconds(1.5);
        Assert.True(Reached(new(22, 0.12f, 10)));

        // A found path is not enough: its last point must also lie within 0.4 m of the place, so
        // one that ends short counts as not reached.
        static bool Reached(Vector3 place) => new NavPath() is var path && NavMesh.FindPath(new(0, 0, -6), place, path)
            && Vector3.Distance(path[path.Count - 1], place) < 0.4f;
    }
}
