/*
 * Plays on the subway stage and checks its trains, their signals, the gaps beside the platforms,
 * the vacuum cleaner and the ways up. The tests force a train or raise the final escalation
 * instead of waiting for the stage's own clock. Results are read from the bruisers' places and
 * states, the navigation mesh and the signals. Some tests place a bruiser and let it stand, others
 * hand it to a pilot or steer it.
 */
using KZ.Content;
using KZ.Game.Escalation;
using KZ.Gamemodes;
using KZ.Show;
using KZ.Tour;
using Skein.Pooling;
using Tests.game.rules;
using Voriz;

namespace Tests.content.subway;

public sealed class SubwayTests : MatchTest
{
    [Fact]
    public void A_train_is_announced_closes_its_track_takes_who_stands_there_and_goes_back_to_its_pool()
    {
        Play(Subway.Key, GameModeEnum.Melee, players: 3);
        var (onTrack, onPlatform, bed) = (Bruiser(0), Bruiser(1), new Vector3(4, Subway.Floor, 2));
        onTrack.Put(bed);
        onPlatform.Put(new(6.3f, 0, -3));
        var spawner = Find.All<PoolSpawner>().Single(static spawner => spawner.Transform.Position.X > 0);
        // The bed is on the mesh before the signal, off it while the signal shows, and on it again
        // once the train has gone. That is how pilots are kept from the track.
        Assert.True(NavMesh.NearestPoint(bed, 0.3f, out _));
        spawner.ForceSpawn();

        Seconds(3);
        Assert.Equal([4],
            Find.All<TrackSignal>().Where(static signal => signal.Shows).Select(static signal => signal.Transform.Position.X));
        Assert.False(NavMesh.NearestPoint(bed, 0.3f, out _));
        // He is still where he was put, so the track was closed before the train reached him.
        Assert.InRange(Vector3.Distance(Pilot.PlaceOf(onTrack), bed), 0, 1);

        Seconds(3.5);
        Assert.Equal(Actor.ActorState.Dead, onTrack.actorState);
        Assert.InRange(Pilot.PlaceOf(onPlatform).Y, 0.2f, 1);
        // Two free items show that the train has gone back to the pool for a later run.
        Assert.Equal(2, spawner.Get<Pool>()!.FreeItems);
        Assert.True(NavMesh.NearestPoint(bed, 0.3f, out _));
    }

    [Theory]
    [InlineData(4.2f)]
    [InlineData(5.2f)]
    public void Who_heeds_the_signal_is_off_the_track_before_the_train_comes(float x)
    {
        Play(Subway.Key, GameModeEnum.Melee, players: 2);
        Bruiser(0).Put(new(x, Subway.Floor, 2));
        Bruiser(1).Put(new(-7.5f, 0, -3));
        Find.All<PoolSpawner>().Single(static spawner => spawner.Transform.Position.X > 0).ForceSpawn();
        Until(static () => Find.All<TrackSignal>().Exists(static signal => signal.Shows), 1);
        // The pilot boards only once the signal shows, so it starts on the track and has to get
        // off because of it.
        Pilots.Board(Bruiser(0));
        Until(static () => Find.All<TrackSignal>().TrueForAll(static signal => !signal.Shows), 5);
        Seconds(0.5);
        Assert.NotEqual(Actor.ActorState.Dead, Bruiser(0).actorState);
    }

    [Fact]
    public void Nobody_falls_between_a_side_platform_and_the_shoe_box_behind_it()
    {
        Play(Subway.Key, GameModeEnum.Melee, players: 2);
        // The sides 0 and 1 become -1 and 1, which gives x -8.6 and 8.6.
        foreach (var side in (int[])[0, 1]) Bruiser(side).Put(new((side * 2 - 1) * 8.6f, 0, 10.6f));
        Seconds(2);
        Assert.All([Bruiser(0), Bruiser(1)], static bruiser => Assert.InRange(Pilot.PlaceOf(bruiser).Y, 0.2f, 1));
    }

    [Fact]
    public void The_vacuum_cleaner_takes_along_what_one_could_stand_behind()
    {
        // With these dice both things lie there.
        Dice.StartRun(4);
        Play(Subway.Key, GameModeEnum.Libre, players: 1);
        Transform clock = Find.ByName("Alarm clock")!.Transform, books = Find.ByName("Storybooks")!.Transform;
        // Inactive triggers are searched as well, since the final one need not be active this
        // early in the match.
        Find.All<EscalationTimeTrigger>(inactive: true).FindAll(static escalation => escalation.escalationType == EscalationType.Final)
            .ForEach(static escalation => escalation.OnActive.Raise());
        // The larger z of the two has to pass the end, so both things must be gone.
        Until(() => Math.Max(clock.Position.Z, books.Position.Z) < -Subway.End, 40);
    }

    [Theory]
    [InlineData(0, 0, -1, 0, BookStation.Bridge, 6.5f)]
    [InlineData(4, Subway.Floor, 9.1f, 8.8f, 0, 9)]
    public void Stairs_and_bookmark_are_walked_up(float x, float y, float z, float toX, float toY, float toZ)
    {
        Play(Subway.Key, GameModeEnum.Libre, players: 1);
        var (walker, from, to) = (Bruiser(0), new Vector3(x, y, z), new Vector3(toX, toY, toZ));
        // The direction is level and stays the same all the way, so the slope has to be climbed by
        // plain walking, without path finding.
        var way = Maths.Direction((to - from) with { Y = 0 });
        walker.Put(from, facing: way);
        walker.Steer(way);
        // The target is a point on the floor while PlaceOf reports one above it, hence the half
        // metre.
        Until(() => Vector3.Distance(Pilot.PlaceOf(walker), to + Vector3.UnitY * 0.5f) < 0.7f, 7);
    }
}
