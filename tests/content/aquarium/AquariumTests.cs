/*
 * Plays the aquarium stage and checks its tentacles and its water: how many arms rise and what
 * they hold, that an enemy of a wave sinks, and that swimmers get back onto the decks. Play or
 * Begin starts the stage; then timers, positions and the tentacles' switch are set by hand, so
 * that the moment in question comes at once. Until gives each outcome a limited time.
 */
using KZ.Content;
using KZ.Gamemodes;
using KZ.Show;
using KZ.Tour;
using Tests.content.sea;

namespace Tests.content.aquarium;

public sealed class AquariumTests : SeaTest
{
    [Theory]
    [InlineData(GameModeEnum.Melee, 6)]
    [InlineData(GameModeEnum.Waves, 3)]
    public void Hidden_tentacles_lie_still_and_so_many_come_up_and_take_neither_deck_nor_fish(GameModeEnum mode, int entering)
    {
        Play(Aquarium.Key, mode, players: 2);
        var arms = Find.All<TentacleController>();
        var tips = arms.ConvertAll(static arm => arm.TipSegment!.Transform.Position);
        Seconds(4);
        Assert.Equal(tips, arms.Select(static arm => arm.TipSegment!.Transform.Position));

        // Nobody is to be taken, or the round would end.
        foreach (var part in InteractableObjectManager.Instance._actors)
            part.gameObject.Get<InteractableObject>()!.ignoreStageHazards = true;
        Find.First<TentacleMechanics>()!.stageTimer = 200;
        // This step lets the mechanics run with the new stage timer before the arms' own timers
        // are cleared.
        Steps(1);
        arms.ForEach(static arm => arm.stateTimer = 0);
        // Collects over all steps, so an arm that rises late or sinks again still counts, and
        // counts once.
        var risen = new HashSet<TentacleController>();
        for (var step = 0; step < 400; step++)
        {
            Steps(1);
            risen.UnionWith(arms.Where(static arm => arm.RootSegment!.Transform.Position.Y > -10));
            // Segments may hold nothing, or a body of a mass above 1 and up to 200; lighter or
            // heavier ones stand for fish and deck.
            Assert.DoesNotContain(arms.SelectMany(static arm => arm.segments), static segment =>
                segment!.grabbedRigidBody != null && segment.grabbedRigidBody.Mass is <= 1 or > 200);
        }
        Assert.Equal(entering, risen.Count);
    }

    [Fact]
    public void An_enemy_of_a_wave_sinks()
    {
        Play(Aquarium.Key, GameModeEnum.Waves, players: 1);
        Until(static () => Voriz.Actor.CachedActors.Exists(static actor => actor is { IsAI: true, initialized: true }));
        Seconds(1);
        var enemy = Voriz.Actor.CachedActors.Find(static actor => actor.IsAI)!;
        // Far from the steps, by which it could get out.
        enemy.Put(new(6, -0.5f, 8));
        // The variable is not assigned again, so it equals null only once the engine has removed
        // the enemy.
        Until(() => enemy == null, 8);
    }

    [Theory]
    [InlineData(2.4f, 6.5f)]
    [InlineData(9.75f, -6.5f)]
    public void Who_only_swims_at_the_steps_runs_aground_and_walks_up(float x, float z)
    {
        Begin(Aquarium.Key);
        // Otherwise an arm could take the swimmer before it arrives.
        Find.First<TentacleMechanics>()!.Enabled = false;
        Bruiser(0).Put(new(x, -0.5f, z));
        // The goal lies straight ahead towards the middle: from z 6.5 it is at 1.3.
        Pilots.Board(Bruiser(0), new Swimming { Goal = () => new(x, 0, z * 0.2f) });
        // Ground alone is not enough, as it could be a step under water; the height asks for the
        // deck.
        Until(static () => Bruiser(0).controlHandeler.onGround && PlaceOf(0).Y > Aquarium.Top + 0.3f, 8);
    }

    [Theory]
    [InlineData(-2.4f, -1, -7.3f)]
    [InlineData(2.4f, -2.2f, 5.2f)]
    [InlineData(-12.4f, -1, -4)]
    [InlineData(0.8f, -3.4f, 0.8f)]
    public void A_swimmer_gets_back_onto_the_decks_also_from_below_them(float x, float y, float z)
    {
        Play(Aquarium.Key, GameModeEnum.Melee, players: 2);
        Find.First<TentacleMechanics>()!.Enabled = false;
        Bruiser(0).Put(new(x, y, z));
        Seconds(1);
        Pilots.Board(Bruiser(0));
        Until(static () => Bruiser(0).controlHandeler.onGround && Pilot.PlaceOf(Bruiser(0)).Y > Aquarium.Top + 0.3f, 60);
    }
}
