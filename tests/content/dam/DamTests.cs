/*
 * Plays the dam stage in whole matches: its spawn points and current, the doors that enemies come
 * out of, the waves, and the escalation that wrecks the place. Begin enters the players, starts
 * the match and waits for the round; the tests then put bruisers where they are needed. Doors,
 * Enemies and Director look the objects up afresh on each use, so they follow the current stage.
 * Some tests call the director directly, others raise escalation triggers rather than wait for the
 * clock.
 */
using KZ.Content;
using KZ.Game;
using KZ.Game.Data;
using KZ.Game.Escalation;
using KZ.Gamemodes;
using KZ.Stages.Dam;
using KZ.Tour;
using Tests.game.props;
using Tests.game.rules;
using Voriz;

namespace Tests.content.dam;

public sealed class DamTests : MatchTest
{
    static DamOleadasManager Director => Find.First<DamOleadasManager>()!;
    static KZPuertaBatiente[] Doors => [.. Director.entradas.Select(static entrance => entrance!.puerta!)];
    /// <summary>
    /// A new list on each read, so killing those in it does not disturb the loop over them.
    /// </summary>
    static List<Actor> Enemies => Actor.CachedActors.FindAll(static actor => actor.IsAI && actor.actorState != Actor.ActorState.Dead);

    [Fact]
    public void All_spawn_points_are_found_safe_and_the_current_takes_a_wader_but_not_who_is_on_the_bridge_nor_a_toy()
    {
        var warnings = new List<string>();
        // Listening starts before the match does, because the warnings in question would be
        // written while the stage is set up.
        Log.Written += Note;
        Begin(players: 3);
        Log.Written -= Note;
        // A call on a stage that is already running must still leave a single checker of spawn
        // points.
        KZDamExtras.Iniciar();
        Assert.Single(Find.All<KZDamSpawnsSeguros>());
        Assert.DoesNotContain(warnings, static line => line.StartsWith("[Dam]", StringComparison.Ordinal));

        var toy = Find.ByName("Snail shell")!.Get<Body>()!;
        // The toy lies in the water like the wader, and may drift no more than 0.2 from here while
        // the wader is carried to his death.
        toy.Teleport(new(-4.5f, 0.25f, -2), Quaternion.Identity);
        Bruiser(0).Put(new(4.5f, 0, -0.6f));
        Bruiser(1).Put(new(-4.5f, 0.6f, 0.75f));
        Until(static () => Bruiser(0).actorState == Actor.ActorState.Dead, 3);
        Assert.InRange(Pilot.PlaceOf(Bruiser(1)).Z, 0.4f, 1.1f);
        Assert.InRange(toy.Position.Z, -2.2f, -1.8f);

        void Note(LogLine line) => warnings.Add(line.Text);
    }

    [Fact]
    public void Enemies_take_the_doors_and_their_points_in_turn_and_no_costume_comes_twice()
    {
        Begin();
        Director.Run(Director.PrepararRonda(0));
        // The doors stand at -9, 0 and 9, with points 0.6 to either side. Entrants 0 to 2 take the
        // left point of each door, 3 to 5 the right one, and 6 begins again. An unresolved place
        // yields 99, which matches none.
        var places = Enumerable.Range(0, 7).Select(static i => Director.ResolverAparicion(i, 7, 0, out var at, out _, out _) ? at.X : 99);
        Assert.Equal([-9.6f, -0.6f, 8.4f, -8.4f, 0.6f, 9.6f, -9.6f], places, static (a, b) => Math.Abs(a - b) < 0.01f);

        var wave = new Wave { bruisers = [new() { type = 2 }, new(), new()] };
        // The same wave is composed for three rounds, which makes nine entrants, and all nine must
        // differ in costume without falling back.
        var dressed = Enumerable.Range(0, 3).SelectMany(round => Director.ComponerOleada(round, wave)!.bruisers).ToList();
        Assert.Equal(9, dressed.DistinctBy(static entrant => entrant.costume).Count(static entrant => !entrant.costumeFallback));
        Assert.Equal((2, ""), (dressed[0].type, wave.bruisers[0].costume));
    }

    [Fact]
    public void Four_waves_come_out_of_doors_that_shut_behind_them_and_the_next_stage_knows_nothing_of_it()
    {
        var survived = 0;
        KZWavesHooks.OnWaveEnded += (_, alive) => survived += alive ? 1 : 0;
        Begin(GameModeEnum.Waves, players: 1);
        for (var wave = 0; wave < 4; wave++)
        {
            Until(static () => Enemies.Count > 0, 20);
            Assert.All(Doors, static door => Assert.True(door.Abierta));
            // HoldOut stands first so that it runs at each check and puts the player back on the
            // crest, out of the fight, until the doors are shut.
            Until(static () => HoldOut() && Doors.All(static door => door.Apertura == 0), 15);
            Assert.All(Enemies, static enemy => Assert.True(Pilot.PlaceOf(enemy) is { Z: < Dam.Face } or { Y: > Dam.Crest }));
            Enemies.ForEach(static enemy => enemy.statusHandeler.TryKill(true));
            // The count comes from the hook: after wave 0 it must be 1, after wave 3 it must be 4.
            Until(() => survived > wave, 10);
        }
        UntilMenu();
        Play(Arena.Key, GameModeEnum.Melee, players: 2);
        // These hooks are static and would outlive the dam, so they have to be empty once another
        // stage is played.
        Assert.All((Delegate?[])[KZWavesHooks.ResolveAISpawn, KZWavesHooks.OverrideWave, KZWavesHooks.BeforeWaveSpawn], Assert.Null);

        static bool HoldOut()
        {
            Bruiser(0).Put(new(0, Dam.Crest, 6.5f));
            return true;
        }
    }

    [Fact]
    public void The_plate_lets_out_who_is_shut_in_and_the_door_swings_outwards()
    {
        Begin();
        Bruiser(0).Put(new(-9, 0, 5.4f));
        // Standing behind the first door opens it; stepping away below lets it shut again.
        Until(static () => Doors[0].Apertura == 1, 1);
        Assert.True(Doors[0].GetInChildren<Collider>()!.Bounds.Centre.Z < Dam.Face - 0.5f);
        Bruiser(0).Put(new(-7, 0, 0));
        Until(static () => Doors[0].Apertura == 0, 3.5);
    }

    [Fact]
    public void As_the_clock_runs_doors_burst_and_bridges_go_and_the_flood_clears_the_crest()
    {
        Begin();
        // Both wait on the crest, clear of the doors and bridges, as someone has to be left for
        // the flood at the end.
        Bruiser(0).Put(new(11.3f, Dam.Crest, 6));
        Bruiser(1).Put(new(-7, Dam.Crest, 6));
        // Sorted by percentage, so that Fire(0) to Fire(4) follow the order in which the clock
        // would raise them.
        var triggers = Find.All<EscalationTimeTrigger>().OrderBy(static trigger => trigger.triggerOnPercent).ToList();
        Fire(0);
        Assert.Equal([true, false, true], Doors.Select(static door => door.Apertura == 1));
        Assert.False(NavMesh.NearestPoint(new(9, 0, -3), 0.3f, out _));
        // Fallen pieces still exist further down, so only those above -2 count as standing.
        Assert.DoesNotContain(Find.All<Body>(), static body => body is { Name: "Fence", Position: { X: > 8 and < 10, Y: > -2 } });
        Fire(1);
        Seconds(5);
        // Some lodge at the fences.
        Assert.DoesNotContain(Find.All<Body>(), static body => body is { Name: "Bridge brick", Position.Z: > -1 });
        Fire(2);
        Assert.Equal(7, Find.All<KZDamCorriente>().Count);
        Fire(3);
        Assert.DoesNotContain(Find.All<Body>(), static body => body is { Name: "Fence", Position.Y: > -2 });
        Fire(4);
        Until(static () => Actor.CachedActors.Exists(static actor => actor.actorState == Actor.ActorState.Dead), 25);

        // Raises one trigger by hand and gives its effects 3.5 seconds to play out before anything
        // is checked.
        void Fire(int number)
        {
            triggers[number].OnActive.Raise();
            Seconds(3.5);
        }
    }

    void Begin(GameModeEnum mode = GameModeEnum.Melee, int players = 2)
    {
        LocalGame.EnterMany(players);
        LocalGame.Start(Dam.Key, mode, wins: 1);
        UntilRound();
        Seconds(0.2);
    }
}
