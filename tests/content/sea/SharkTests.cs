using KZ.Content;
using KZ.Game;
using Tests.game.props;
using Voriz;
using static SharkActor;

namespace Tests.content.sea;

public sealed class SharkTests : SeaTest
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_shark_drowns_most_swimmers_who_rest(int seed)
    {
        Begin(Trawler.Key, players: 7);
        Dice.StartRun(seed);
        Find.First<Trawler_Mechanics>()!.KeepAfloat();
        var (shark, drowned) = (WindUp(search: 0), 0);
        for (var i = 0; i < 5; i++)
        {
            var swimmer = Bruiser(i);
            Until(() => shark.currentState == State.Searching, 15);
            swimmer.Put((shark.neck.Position + Seats.PointAt(i * 72, 3)) with { Y = -1 });
            shark.searchTime = 0.3f;
            Until(() => shark.currentState == State.Attacking, 1);
            Until(() => shark.currentState == State.Retreating, 20);
            if (IsGone(swimmer)) drowned++;
        }
        Assert.InRange(drowned, 4, 5);
        // The deep has taken each victim out of the mouth.
        Assert.DoesNotContain(shark.neck.GetAll<Joint>(), static joint => joint is FixedJoint);
    }

    [Fact]
    public void A_breach_is_announced_and_lands_on_the_deck_and_the_shark_gets_back_into_the_water()
    {
        Begin(Trawler.Key);
        var (shark, warned) = (WindUp(search: 0), double.NaN);
        shark.TookRunUp += () => warned = Clock.Now;
        Until(() => shark.neck.Position is { Y: > 1.5f, Z: > -4.4f and < 4.4f }, 10);
        Assert.InRange(Clock.Now - warned, 1, 4);
        Until(() => shark.currentState == State.Searching, 30);
    }

    [Theory]
    [InlineData(State.Breaching, 10.5)]
    [InlineData(State.Carrying, 15.5)]
    public void A_shark_that_is_held_up_lets_go_and_retreats(State state, double seconds)
    {
        Begin(Trawler.Key);
        var shark = WindUp(search: 0);
        if (state == State.Carrying) Bruiser(0).Put((shark.neck.Position + shark.neck.Transform.Forward * 2.5f) with { Y = -1 });
        Until(() => shark.currentState == state, 6);
        shark.neck.Kinematic = true;
        Until(() => shark.currentState == State.Retreating, seconds);
        Assert.Null(shark.biteJoint.Live());
    }

    [Fact]
    public void Far_from_the_origin_a_shark_swims_straight_and_its_tail_beats_freely()
    {
        Begin(Trawler.Key);
        var (shark, goal) = (WindUp(search: 100), new GameObject("Goal").Transform);
        (shark.searchNodes, goal.Position) = ([goal], new Vector3(29, 0, -15));
        Until(() => Vector3.Distance(shark.neck.Position, goal.Position) < 2, 6);
        goal.Position = new Vector3(29, 0, 15);
        Seconds(1.2);
        for (var i = 0; i < 100; i++)
        {
            Steps(1);
            Assert.InRange(Maths.Angle(shark.torso.Transform.Forward, Vector3.UnitZ), 0, 15);
            // A beat that is levered from the world's origin slams the tail against its stops at 30 degrees.
            Assert.InRange(Maths.Angle(shark.torso.Transform.Forward, shark.tailStart.Transform.Forward), 0, 24);
        }
    }

    [Fact]
    public void A_bruiser_of_the_computer_rolls_once_for_each_lunge_and_sometimes_runs()
    {
        Begin(Trawler.Key);
        var (shark, bruiser) = (Sharks[0], Bruiser(0));
        var driver = new ControlHandeler_Computer(bruiser);
        var dodger = new KZEsquivarTiburon(bruiser, driver);
        shark.torso.Position = PlaceOf(0) + new Vector3(5, 6, 0);
        var flights = 0;
        for (var lunge = 1; lunge <= 20; lunge++)
        {
            Watch(State.Attacking, 0.5);
            Assert.Equal(lunge, KZEsquivarTiburon.Tiradas);
            if (driver.run && driver.direction.X < -0.9f) flights++;
            Watch(State.Searching, 0.7);
        }
        Assert.Equal(KZEsquivarTiburon.Esquivas, flights);
        Assert.InRange(flights, 1, 13);

        void Watch(State state, double seconds)
        {
            shark.currentState = state;
            for (var end = Clock.Now + seconds; Clock.Now < end; Steps(1))
            {
                (driver.run, driver.direction) = (false, Vector3.Zero);
                dodger.Actualizar();
                dodger.Ajustar();
            }
        }
    }
}
