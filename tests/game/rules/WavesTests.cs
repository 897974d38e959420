/*
 * Plays the waves mode and checks its flow, its hooks, the behaviour of its enemies and what it
 * leaves to later stages. Most tests call Begin, which enters players, starts the mode and waits
 * for the round; settings and hooks that must affect the first wave are mostly put in place before
 * it. Beat then kills a wave enemy by enemy up to PostGame, or a test waits on Foes and sets up a
 * scene with PlaceAt. Behaviour that varies from run to run is judged by ranges or by counts over
 * several tries.
 */
using KZ.Content;
using KZ.Game;
using KZ.Game.Data;
using KZ.Gamemodes;
using KZ.NetworkedInput;
using KZ.Networking.Utils;
using Voriz;
using static KZ.Game.GameManagerNew;

namespace Tests.game.rules;

public sealed class WavesTests : MatchTest
{
    /// <summary>
    /// The list is built anew on each access and leaves out the dead, so Foes[0] may be another
    /// enemy after a kill. Tests that follow one enemy keep it in a local.
    /// </summary>
    static List<Actor> Foes => Actor.CachedActors.FindAll(static actor => actor.IsAI && actor.actorState != Actor.ActorState.Dead);

    [Fact]
    public void Four_waves_are_won_with_fallen_players_back_in_between_and_no_enemy_is_left()
    {
        Begin(players: 2);
        // Player 1 falls in the first wave while player 0 lives on, so the check after wave 2
        // shows that the fallen one was brought back into crew 0.
        Kill(1);
        Assert.Equal([1], Beat(1));
        // The two sizes are sorted because their order of entry is not part of the check.
        Assert.Equal([0.85f, 1], Beat(2).Order());
        Assert.All(KZNetUtils.GetAllBruisers(onlyPlayers: true), static player => Assert.True(player is { Alive: true, CrewId: 0 }));
        Assert.Equal([1, 1, 1.25f], Beat(3));
        // Beat kills enemies as they come, and after 1 + 2 + 3 = 6 of them there is still a single
        // AI record, 200, since it is used again.
        Assert.Equal([200], KZNetUtils.GetAllAIBruisers().Select(static record => record.ControllerId));
        Beat(4);
        UntilMenu();

        // Texts are cut to 27 characters, the length of "<GAME_WAVES_WAVE_COMPLETE:1", so whatever
        // follows the wave number is not compared. Math.Min keeps shorter banners from running out
        // of range.
        Assert.Equal(["<WAVES_BEGIN:1>", "<GAME_WAVES_WAVE_COMPLETE:1", "<WAVES_PLAYER_RESPAWN>", "<WAVES_BEGIN:2>"],
            Banners.Take(4).Select(static text => text[..Math.Min(text.Length, 27)]));
        Assert.Single(Banners, static text => text.StartsWith("<GAME_WINNER:"));
        Assert.Empty(KZNetUtils.GetAllAIBruisers());
        Assert.False(KZWavesHooks.WavesActive || KZIATrepar.MapaActivo);
    }

    [Fact]
    public void Who_keeps_a_hand_closed_holds_on_into_the_next_wave()
    {
        var keys = new Keyboard();
        Pair(keys);
        Begin();
        var bruiser = Bruiser(0);
        var crate = Toys.Crate();
        // The crate is put 0.8 ahead of the bruiser, within reach of the hand that the key closes.
        // The key is not released afterwards.
        crate.Transform.Position = bruiser.bodyHandeler.Ball.Position + bruiser.controlHandeler.direction * 0.8f;
        keys.Queue(Key.Comma);
        Until(() => bruiser.bodyHandeler.leftGrabRigidbody == crate.Get<Body>(), 5);
        Beat(1);
        // Beat stops in PostGame, so the next Active belongs to the second wave.
        UntilState(GameState.Active);
        Frames(5);
        Assert.True(bruiser.bodyHandeler.leftGrabRigidbody == crate.Get<Body>());
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(4, false)]
    public void An_enemy_is_weak_against_one_player_and_strong_against_four(int players, bool weak)
    {
        Begin(players);
        Until(() => Foes.Count > 0, 20);
        // Both comparisons must agree with the row: one player meets an enemy with a punch factor
        // below 2 that takes more than 5 times the damage, and for four players neither holds.
        Assert.Equal((weak, weak), (Foes[0]._punchDamageModifer < 2, Foes[0].statusHandeler._damageModifer > 5));
    }

    [Fact]
    public void A_player_who_does_nothing_is_driven_off_and_loses()
    {
        Begin();
        Until(() => Banners.Contains("<WAVES_OVER>"), 180);
        UntilMenu();
    }

    [Fact]
    public void Endless_waves_grow_beyond_the_list_up_to_eight()
    {
        KZOleadasInfinitas.Activo = true;
        Begin();
        // The fifth wave lies beyond the four after which the ordinary game is won, and no winner
        // may be announced.
        foreach (var count in (int[])[1, 2, 3, 4, 5]) Beat(count);
        var waves = (GameMode_Waves)Match.ActiveGameMode!;
        // Round 20 is asked for directly instead of being played. It has to hold eight enemies of
        // just these types.
        Assert.Equal([0, 1, 2, 2, 0, 1, 0, 0], waves.OleadaDeRonda(20).bruisers.Select(static enemy => enemy.type));
        Assert.DoesNotContain(Banners, static text => text.Contains("WINNER"));
    }

    [Fact]
    public void A_stage_may_change_the_wave_and_place_some_enemies_and_a_destroyed_enemy_counts_as_dead()
    {
        var places = new List<Vector3>();
        // Rounds count from 0, so this replaces the first wave with two enemies; null leaves later
        // rounds as they are.
        KZWavesHooks.OverrideWave = static (round, _) => round == 0 ? new Wave { bruisers = [new(), new()] } : null;
        KZWavesHooks.OnAISpawned += (enemy, _) => places.Add(enemy.Transform.Position);
        KZWavesHooks.ResolveAISpawn = static (int index, int _, int _, out Vector3 position, out Quaternion rotation, out Transform? anchor) =>
        {
            position = Vector3.UnitY;
            rotation = Quaternion.Identity;
            anchor = null;
            // The out values must be assigned in any case, but they count only when true is
            // returned. So enemy 0 appears at UnitY and enemy 1 at a place that the game picks.
            return index == 0;
        };
        Begin();
        Until(() => places.Count == 2);
        Assert.Equal([true, false], places.Select(static place => place == Vector3.UnitY));
        Foes.ForEach(static enemy => enemy.GameObject.Destroy());
        Until(() => Banners.Contains("<WAVES_BEGIN:2>"));
        // The replaced wave is not announced, whereas the second, for which the hook gave null,
        // is.
        Assert.DoesNotContain("<WAVES_BEGIN:1>", Banners);
    }

    [Fact]
    public void Hooks_that_throw_leave_the_usual_wave()
    {
        Expect("A spring has snapped");
        KZWavesHooks.OnWavesInit += static () => Snap<bool>();
        KZWavesHooks.OverrideWave = static (_, _) => Snap<Wave>();
        KZWavesHooks.BeforeWaveSpawn = static _ => Snap<IEnumerator<Wait>>();
        // A lambda with out parameters has to assign them before it returns. The throw leaves no
        // way to return, so nothing need be assigned; a plain call to Snap would not compile here.
        KZWavesHooks.ResolveAISpawn = static (int _, int _, int _, out Vector3 _, out Quaternion _, out Transform? _) => throw Snap<Exception>();
        KZWavesHooks.OnAISpawned += static (_, _) => Snap<bool>();
        Begin();
        Assert.Equal([1], Beat(1));

        // The type parameter lets one helper stand wherever a hook wants a bool, a Wave or an
        // enumerator, though no value is ever returned.
        static T Snap<T>() => throw new InvalidOperationException("A spring has snapped");
    }

    [Fact]
    public void A_reused_record_takes_the_crew_of_its_new_enemy()
    {
        // The first wave gets crew 11 and the second crew 12. Record 200 serves both, so it must
        // have moved to 12 and left 11 empty.
        KZWavesHooks.OverrideWave = static (round, _) => new Wave { bruisers = [new() { crewID = 11 + round }] };
        Begin();
        Beat(1);
        Until(static () => Foes.Count > 0);
        Assert.Equal((200, 12, 12), (Foes[0].controllerID, Foes[0].crewID, KZNetUtils.GetAllAIBruisers().Single().CrewId));
        Assert.Empty(KZNetUtils.GetBruisersInCrew(11));
    }

    [Fact]
    public void Without_wave_data_the_game_is_over_at_once_and_without_a_banner()
    {
        // The data is destroyed before Begin, so the mode finds none when it starts.
        SceneLoader.WavesData!.Destroy();
        Begin();
        UntilMenu();
        Assert.Empty(Banners);
    }

    [Fact]
    public void A_melee_after_lost_waves_has_no_enemy_left()
    {
        Begin(players: 2);
        Until(static () => Foes.Count > 0);
        // Killing both players loses the waves. The melee after it must give them crews 0 and 1
        // again, and its 3 seconds leave time for a stray enemy to show up.
        Kill(0, 1);
        UntilMenu();
        Play(mode: GameModeEnum.Melee, players: 2);
        Seconds(3);
        Assert.Equal([0, 1], Records.Select(static record => record.CrewId).Order());
        Assert.Equal([0, 1], KZNetUtils.GetActiveCrewIDs().Order());
        Assert.Equal(2, Actor.CachedActors.Count);
        Assert.False(KZWavesHooks.WavesActive);
    }

    [Fact]
    public void The_stage_after_the_waves_finds_crews_and_wins_as_they_were()
    {
        LocalGame.EnterMany(2);
        LocalGame.Start(new KZ.Config.RotationConfig
        {
            Wins = 3,
            GameConfigs = [new() { Map = Arena.Key, Mode = "melee" }, new() { Map = Arena.Key, Mode = "waves" }, new() { Map = Arena.Key, Mode = "melee" }],
        });
        UntilRound();
        // Crew 1 wins the first melee. The waves put the players together in crew 0 and are then
        // lost, yet the last stage must find crews 0 and 1 and the score 0 to 1.
        Kill(0);
        UntilRound(40);
        Kill(0, 1);
        UntilRound(40);
        Assert.Equal([0, 1], Records.Select(static record => record.CrewId));
        Assert.Equal([0, 1], Wins);
    }

    [Fact]
    public void Without_a_point_for_enemies_they_come_in_at_the_players_points()
    {
        // The points are switched off when the waves are set up, when the stage already holds them
        // and no enemy has come in yet.
        KZWavesHooks.OnWavesInit += static () => Find.All<KZ.Networking.Utils.Spawn.KZSpawnPoint>()
            .FindAll(static point => point.SpawnPointType == SpawnPoints.Enemy).ForEach(static point => point.Enabled = false);
        Begin();
        Assert.InRange(Until(static () => Foes.Count > 0), 5, 7);
    }

    [Fact]
    public void Who_steps_away_when_an_enemy_draws_back_its_fist_is_not_hit()
    {
        Begin();
        Until(static () => Foes.Count > 0);
        var (player, enemy, hits) = (Bruiser(0), Foes[0], 0);
        for (var i = 0; i < 8; i++)
        {
            player.bodyHandeler.PlaceAt(new Vector3(0, 0.3f, -1));
            enemy.bodyHandeler.PlaceAt(new Vector3(1.8f, 0.3f, -1));
            enemy.bodyHandeler.ResetAgent();
            Until(() => enemy.controlHandeler is { leftPunch: true } or { rightPunch: true });
            Seconds(0.3);
            // Health is refilled before the dodge in each of the eight passes, so a pass counts
            // its own damage alone. The enemy stands at +X and the player runs towards -X; two
            // hits in eight are allowed.
            player.statusHandeler.health = 100;
            player.inputHandler!.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, -1);
            Seconds(0.8);
            player.inputHandler.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, 0);
            if (player.statusHandeler.health < 98) hits++;
        }
        Assert.InRange(hits, 0, 2);
    }

    [Fact]
    public void An_enemy_climbs_the_tower_to_get_at_a_player()
    {
        Begin();
        Until(static () => Foes.Count > 0);
        var enemy = Foes[0];
        enemy.bodyHandeler.PlaceAt(new Vector3(1.5f, 0.3f, -1));
        enemy.bodyHandeler.ResetAgent();
        Bruiser(0).bodyHandeler.PlaceAt(new Vector3(1.6f, 2.6f, 4.6f));
        // Height alone could be reached in a jump or a fling, so the enemy must also be on the
        // ground above 2.4. The player waits at 2.6.
        Until(() => enemy.controlHandeler.onGround && enemy.bodyHandeler.Ball.Position.Y > 2.4f, 60);
        Assert.Equal(0, KZIATrepar.Colocaciones);
    }

    [Fact]
    public void Three_enemies_carry_a_sleeper_to_one_throw_point_and_throw_once()
    {
        KZWavesHooks.OverrideWave = static (_, _) => new Wave { bruisers = [new() { type = 0 }, new() { type = 0 }, new() { type = 0 }] };
        Begin();
        var victim = Bruiser(0);
        victim.bodyHandeler.PlaceAt(new Vector3(0, 0.3f, -1));
        // Begin may return with some enemies already there, so those are put to sleep by the next
        // line and later ones by this handler. Thus none reaches the victim before all three are
        // in place.
        KZWavesHooks.OnAISpawned += static (enemy, _) => SleepingEnemy.PutToSleep(enemy, enemy.Transform);
        Foes.ForEach(static enemy => SleepingEnemy.PutToSleep(enemy, enemy.Transform));
        Until(static () => Foes.Count == 3);
        // The longer limit keeps the victim limp while it is carried; without it, it might wake
        // before the throw.
        victim.statusHandeler.SetMaxUnconsciousTime(30);
        victim.statusHandeler.healthDamage = 500;
        Until(() => victim.IsLimp, 1);
        foreach (var (i, enemy) in Foes.Index())
        {
            // The three are set at x = -1.5, 0 and 1.5, in a row beside the victim, and then
            // woken.
            enemy.bodyHandeler.PlaceAt(new Vector3(i * 1.5f - 1.5f, 0.3f, 0.8f));
            SleepingEnemy.Wake(enemy);
        }

        Until(() => KZLanzamientoGrupal.Senalado(victim), 20);
        // Distinct targets are counted after OfType has dropped the nulls, so an enemy without a
        // target does no harm, but two different targets fail.
        Assert.Single(Foes.Select(static enemy => enemy.targetingHandeler.throwTarget).OfType<GameObject>().Distinct());
        Seconds(0.4f);
        Assert.InRange(victim.bodyHandeler.Hips.PartRigidbody!.Velocity.Length(), 2, 16);
        Assert.DoesNotContain(Foes, enemy => enemy.bodyHandeler.leftGrabInteractable?.actor == victim);
    }

    [Fact]
    public void An_enemy_who_falls_past_the_edge_catches_it_and_climbs_back()
    {
        Begin();
        Until(static () => Foes.Count > 0);
        var enemy = Foes[0];
        var back = 0;
        // The player must outlast all 24 falls, because losing would end the game midway.
        Bruiser(0).statusHandeler.invulnerable = true;
        for (var i = 0; i < 24; i++)
        {
            Bruiser(0).bodyHandeler.PlaceAt(new Vector3(0, 0.3f, 0));
            enemy.bodyHandeler.PlaceAt(new Vector3(5, 0.3f, 0));
            ((ControlHandeler_Computer)enemy.controlHandeler).trepar?.Interrumpir();
            // The last fall may have knocked it out.
            Until(() => !enemy.IsLimp);
            Seconds(0.5f);
            // x runs from -3 to 4 and repeats after eight falls, so eight places along the edge
            // are tried three times each.
            enemy.bodyHandeler.PlaceAt(new Vector3(i % 8 - 3, -0.2f, -6.6f));
            enemy.bodyHandeler.ResetAgent();
            // Below -3 counts as lost; above 0 and well inside the edge counts as back. At least
            // half of the falls must end well.
            Until(() => enemy.bodyHandeler.Ball.Position is { Y: < -3 } or { Y: > 0, Z: > -5.5f });
            if (enemy.bodyHandeler.Ball.Position.Y > 0) back++;
        }
        Assert.InRange(back, 12, 24);
    }

    [Fact]
    public void An_enemy_who_may_not_swim_sinks_for_good()
    {
        Begin();
        Until(static () => Foes.Count > 0);
        KZIATrepar.SinNadar = true;
        var body = Foes[0].bodyHandeler;
        var water = Water.Fill("Water", new Vector3(20, 0, 0), new Vector3(10, 20, 10));
        body.PlaceAt(new Vector3(20, -1, 0));
        Seconds(1);
        // After a second under water the head must be at least 1.5 below the surface, with
        // buoyancy off in its moving parts and no steering.
        Assert.InRange(water.Level - body.Head.Position.Y, 1.5f, 5);
        Assert.DoesNotContain(body.MovingParts.ToArray(), static part => part.PartBuoyancy!.IsEnabled);
        Assert.Equal(Vector3.Zero, Foes[0].controlHandeler.rawDirection);
    }

    [Fact]
    public void A_sleeping_enemy_waits_at_its_anchor_until_it_is_woken()
    {
        Begin();
        Until(static () => Foes.Count > 0);
        var (enemy, anchor) = (Foes[0], new GameObject("Anchor").Transform);
        anchor.Position = new Vector3(4, 0, 0);
        enemy.bodyHandeler.PlaceAt(new Vector3(2, 0.3f, 0));
        Bruiser(0).bodyHandeler.PlaceAt(new Vector3(-3, 0.3f, -2));
        SleepingEnemy.PutToSleep(enemy, anchor);
        Seconds(6);
        // The enemy was put to sleep 2 away from its anchor, so ending within 1 shows that it went
        // there and stayed, instead of going for the player.
        Assert.InRange(Vector3.Distance(enemy.bodyHandeler.Ball.Position, anchor.Position), 0, 1);
        SleepingEnemy.Wake(enemy);
        Until(static () => Bruiser(0).statusHandeler.health < 95, 15);
    }

    [Fact]
    public void An_enemy_stops_cheering_over_a_corpse_and_goes_for_the_living()
    {
        Begin(players: 2);
        Until(static () => Foes.Count > 0);
        var (targeting, first, second) = (Foes[0].targetingHandeler, Bruiser(0), Bruiser(1));
        Foes[0].bodyHandeler.PlaceAt(new Vector3(3, 0.3f, -1));
        Foes[0].bodyHandeler.ResetAgent();
        first.bodyHandeler.PlaceAt(new Vector3(4, 0.3f, -1));
        second.bodyHandeler.PlaceAt(new Vector3(-5, 0.3f, -3));
        Seconds(0.6f);
        Kill(0);
        // The enemy stands 1 away from the first player and over 8 from the second. It must take
        // 2.5 to 4.5 seconds to change its target, and still be near the corpse when it does.
        Assert.InRange(Until(() => targeting.currentTargetActor == second), 2.5, 4.5);
        Assert.InRange(Vector3.Distance(Foes[0].bodyHandeler.Ball.Position, first.bodyHandeler.Hips.Position), 0, 2.5f);
    }

    void Begin(int players = 1)
    {
        LocalGame.EnterMany(players);
        LocalGame.Start(Arena.Key, GameModeEnum.Waves, wins: 1);
        // Listening begins before the round, so the banner of the first wave is caught too.
        Listen();
        UntilRound();
    }

    /// <summary>Kills the enemies of a wave as they come, and gives their sizes.</summary>
    static List<float> Beat(int count)
    {
        var sizes = new List<float>();
        // The count must match the wave: with too few enemies the wait for the next one runs out,
        // and with too many PostGame does not come within the second allowed below. Sizes are
        // listed in the order of the kills.
        while (sizes.Count < count)
        {
            Until(static () => Foes.Count > 0);
            sizes.Add(Foes[0].Transform.LocalScale.X);
            Foes[0].statusHandeler.TryKill(true);
            Seconds(0.2f);
        }
        UntilState(GameState.PostGame, 1);
        return sizes;
    }
}
