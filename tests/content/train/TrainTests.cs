/*
 * Plays the train stage and checks the line, its couplings, what falls off and how pilots react.
 * Each test calls Begin, which opens a melee round with two riders on the engine; most then force
 * an event by hand, such as a broken coupling, a moved piece or an emptied pool, and wait in
 * simulated time. Cars that come loose travel towards negative Z, and several checks on positions
 * rely on that.
 */
using KZ.Content;
using KZ.Gamemodes;
using KZ.Show;
using KZ.Stages.Train;
using KZ.Tour;
using Tests.game.props;
using Tests.game.rules;
using Voriz;
using static KZ.Stages.Train.TrackPool;

namespace Tests.content.train;

public sealed class TrainTests : MatchTest
{
    static TrackPool Line => Find.First<TrackPool>()!;
    static Transform Engine => Car("Engine").Transform;

    [Theory]
    [InlineData(3)]
    [InlineData(2)]
    public void The_train_keeps_to_a_whole_line_loses_three_cars_and_carries_idle_riders_up_to_the_marbles(int seed)
    {
        Dice.StartRun(seed);
        Begin();
        var (line, bogies, marbles) = (Line, Find.All<NodeFollower>(), Find.All<BoulderTracker>());
        var (couplings, engine, kinds) = (Find.All<TrainCar>(), Engine, new HashSet<Direction>());
        double? firstMarble = null;
        while (line.escalationTimer < 290)
        {
            Seconds(0.5);
            Assert.InRange(TrackWatch.WorstSeam(line), 0, 0.01f);
            Assert.InRange(line.activeTrack.Count, 4, 5);
            kinds.Add(line.LastTrack!.Kind);
            // A bogie counts as coupled while the car it is joined to is the engine or still has a
            // joint of its own. A car that has broken loose has none and leaves the line, so its
            // bogies are not measured.
            var coupled = bogies.Where(static bogie => bogie.Get<Joint>()!.Connected is var car && (car!.Name == "Engine" || car.Get<Joint>() != null));
            Assert.All(coupled, bogie => Assert.InRange(OffTheLine(line, bogie.Transform.Position), 0, 0.5f));
            Assert.InRange(engine.Position.X, -41, 41);
            // What follows runs once, at the first sample with an active marble, because
            // firstMarble is set from then on.
            if (firstMarble is not null || !marbles.Exists(static marble => marble.Active)) continue;

            firstMarble = line.escalationTimer;
            Assert.All(Actor.CachedActors, actor => Assert.InRange(Vector3.Distance(Pilot.PlaceOf(actor), engine.Position), 2, 5));
            Assert.InRange(Vector3.Distance(Camera.Main!.Transform.Position, engine.Position), 10, 22);
            // The round is to go on whatever hits them.
            foreach (var actor in Actor.CachedActors) actor.Put(engine.Position + new Vector3(0, 20 + actor.crewID * 3, 0));
            // Kinematic bodies stay where they were put, 20 above the engine and 3 more per
            // crewID, so the round can last until the timer reaches 290.
            foreach (var part in Actor.CachedActors.SelectMany(static actor => actor.GetAllInChildren<Body>())) part.Kinematic = true;
        }
        Assert.InRange(firstMarble!.Value, 68, 84);
        Assert.Equal(Enum.GetValues<Direction>(), kinds.Order());
        Assert.All(couplings, static car => Assert.False(car.GameObject.Active));
        Assert.All(marbles, static marble => Assert.Equal(0.25f, marble.scale));
    }

    [Fact]
    public void A_coupling_sparks_for_five_seconds_and_then_its_car_takes_its_rider_away()
    {
        Begin();
        var car = Car("Tent car").Get<TrainCar>()!;
        Bruiser(0).Put(car.Transform.Position + new Vector3(0, CircusTrain.DeckTop, 1));
        car.TriggerBreak();
        Seconds(4.8);
        Assert.True(car.sparks[0]!.Active && car.Get<Joint>() != null);
        Until(static () => Bruiser(0).actorState == Actor.ActorState.Dead, 8);
        Until(() => !car.GameObject.Active, 8);
        Assert.True(car.Transform.Position.Z < -40);
    }

    [Fact]
    public void What_falls_off_is_cleared_away_before_it_leaves_the_range_of_synced_places()
    {
        Begin(players: 3);
        var (fallen, drum) = (Bruiser(2), Find.All<Body>().First(static body => body.Name == "Drum"));
        fallen.Put(new(-5, 0, 0));
        drum.Position = new Vector3(-8, 0.5f, 0);
        Seconds(10);
        // Both locals were used above, so they can equal null here only because the comparison
        // treats a destroyed object as null.
        Assert.True(fallen == null && drum == null);
    }

    [Fact]
    public void A_pilot_leaves_a_car_whose_coupling_sparks()
    {
        Begin();
        var car = Car("Tent car").Get<TrainCar>()!;
        Bruiser(0).Put(car.Transform.Position + new Vector3(0, CircusTrain.DeckTop, 1));
        Pilots.Board(Bruiser(0));
        car.TriggerBreak();
        Until(static () => Bruiser(0).Get<Pilot>()!.Doing?.GetType().Name == "LeavingCars", 1);
        Seconds(5);
        // Lost cars leave towards negative Z, so a place beyond the sparks in positive Z is on the
        // part of the train that stays.
        Assert.True(Pilot.PlaceOf(Bruiser(0)) is { Y: > CircusTrain.DeckTop } place && place.Z > car.sparks[0]!.Transform.Position.Z);
    }

    [Theory]
    [InlineData(24, new[] { Direction.Straight, Direction.Left, Direction.Right })]
    [InlineData(35, new[] { Direction.Straight, Direction.Left })]
    [InlineData(-35, new[] { Direction.Straight, Direction.Right })]
    [InlineData(45, new[] { Direction.Left })]
    [InlineData(-45, new[] { Direction.Right })]
    public void The_farther_out_the_line_is_the_less_choice_it_has(float x, Direction[] allowed)
    {
        Begin();
        var (line, drawn) = (Line, new HashSet<Direction>());
        for (var i = 0; i < 30; i++)
        {
            // Puts the end of the last piece, its position plus trackSectionOffset, at x.
            // Repooling the first piece then makes the line lay the preset straight one, which
            // keeps that x, and draw a new kind. Thirty passes make it unlikely that an allowed
            // kind goes unseen.
            line.LastTrack!.CachedRigidbody.Position = new Vector3(x, 0, 150) - line.LastTrack.trackSectionOffset;
            line.nextTrack = Direction.Straight;
            line.activeTrack[0].Repool();
            Frames(1);
            drawn.Add(line.nextTrack);
        }
        // The drawn kinds are sorted by enum value, so the allowed arrays must be written in that
        // order too.
        Assert.Equal(allowed, drawn.Order());
    }

    [Fact]
    public void When_the_wanted_kind_has_run_out_the_line_goes_on_with_another()
    {
        Begin();
        var line = Line;
        while (line.trackPoolLeft!.FreeItems > 0) line.trackPoolLeft.GetNext();
        line.nextTrack = Direction.Left;
        line.activeTrack[0].Repool();
        Frames(1);
        Assert.Equal(5, line.activeTrack.Count);
        Assert.NotEqual(Direction.Left, line.LastTrack!.Kind);
    }

    static Body Car(string name) => Find.All<Body>().Single(body => body.Name == name);

    static float OffTheLine(TrackPool line, Vector3 point)
    {
        // Takes the node nearest in Z and compares X alone, so the result is close only while
        // nodes lie densely along Z. With a node at (3, 0, 10) and a point at (3.2, 1, 11) it is
        // 0.2.
        var nodes = line.activeTrack.SelectMany(static piece => piece._connections).Select(static node => node!.TargetLoc.Position);
        return MathF.Abs(nodes.MinBy(node => MathF.Abs(node.Z - point.Z)).X - point.X);
    }

    /// <summary>Two idle riders on the engine.</summary>
    void Begin(int players = 2)
    {
        Play(CircusTrain.Key, GameModeEnum.Melee, players);
        UntilRound();
        // Rider 0 stands at x -0.6 and z -1.7 from the engine, rider 1 at 0.4 and -2.7. A third
        // player is left where the round put him.
        for (var i = 0; i < 2; i++) Bruiser(i).Put(Engine.Position + new Vector3(i - 0.6f, CircusTrain.DeckTop, -1.7f - i));
    }
}
