using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Show;
using KZ.Tour;
using static KZ.NetworkedInput.InputState;

namespace Tests.content.sea;

public sealed class TrawlerTests : SeaTest
{
    static Trawler_Mechanics Boat => Find.First<Trawler_Mechanics>()!;
    static List<Collider> KillVolumes => Boat.GetAllInChildren<Collider>().FindAll(static volume => volume.Name.EndsWith("KillVolume"));

    static Vector3 Aboard(int controller) => Boat.Transform.PointToLocal(PlaceOf(controller));

    static void Put(int controller, float x, float y, float z) => Bruiser(controller).Put(Boat.Transform.PointToWorld(new(x, y, z)));

    [Fact]
    public void The_hull_carries_eight_for_two_minutes_and_through_its_jolt_and_then_goes_down_bow_first()
    {
        Begin(Trawler.Key, players: 8);
        var boat = Boat;
        Assert.InRange(boat.SinksAt - Clock.Now, 40, 62);
        boat.KeepAfloat();
        Seconds(120);
        Assert.Equal(8, OnDeck());
        boat.StartToSink();
        Seconds(20);
        // The jolt may tumble one out through a dip in the rail.
        Assert.InRange(OnDeck(), 7, 8);
        Until(() => boat.Transform.PointToWorld(new(0, 0.6f, 11)).Y < 0, 45);
        Assert.True(boat.Transform.PointToWorld(new(0, 0, -12)).Y > 0.5f);
        Until(() => boat.Transform.PointToWorld(new(0, 0, -12)).Y < 0, 60);

        static int OnDeck() => Enumerable.Range(0, 8).Count(static i => Aboard(i) is { X: > -4.4f and < 4.4f, Y: > 0 and < 2 });
    }

    [Theory]
    [InlineData(-2.5f, 3, -3)]
    [InlineData(0, 0.6f, 11.5f)]
    public void A_bruiser_gets_from_the_stern_onto_both_upper_floors(float x, float y, float z)
    {
        Begin(Trawler.Key);
        Put(0, 1.2f, 0, -11);
        // Up on the landing there is only a metre in which to turn.
        Vector3[] way = y > 1 ? [new(1.2f, 3, -4.6f), new(x, y, z)] : [new(3.2f, 0, -8), new(3, 0.6f, 10), new(x, y, z)];
        Put(1, -3, 0, -12);
        foreach (var corner in way) Walk(corner, () => Vector3.Distance(Aboard(0), corner + Vector3.UnitY * 0.4f) < 0.7f, 10);
    }

    [Fact]
    public void From_the_lowest_bathing_step_a_bruiser_walks_aboard()
    {
        Begin(Trawler.Key);
        // Right at the next step, where it has no run-up.
        Assert.True(Physics.Ray(Boat.Transform.PointToWorld(new(7, -0.7f, -1)), -Boat.Transform.Right, out var riser, 3));
        Put(0, Boat.Transform.PointToLocal(riser.Point).X + 0.25f, -0.8f, -1);
        Seconds(0.5);
        Walk(new(3, 0, -1), static () => Aboard(0) is { X: < 4, Y: > 0 }, 2);
    }

    [Theory]
    [InlineData(8.5f, -1)]
    [InlineData(0, -17.5f)]
    public void Who_only_swims_at_the_steps_runs_aground_and_walks_aboard(float x, float z)
    {
        Begin(Trawler.Key);
        Put(0, x, -1.7f, z);
        Pilots.Board(Bruiser(0), new Swimming { Goal = () => Boat.Transform.PointToWorld(new(x * 0.35f, 0, Math.Max(z, -11))) });
        Until(static () => Aboard(0) is { X: > -4 and < 4, Y: > 0, Z: > -13 }, 10);
    }

    [Theory]
    [InlineData(9)]
    [InlineData(-2)]
    public void Who_falls_off_behind_the_boat_is_carried_to_the_steps_at_its_stern(float z)
    {
        Begin(Trawler.Key);
        Put(0, -5.2f, -1.7f, z);
        Pilots.Board(Bruiser(0), new Swimming { Goal = static () => Boat.Transform.PointToWorld(new(0, 0, -11)) });
        Until(static () => Aboard(0) is { X: > -4 and < 4, Y: > 0 }, 15);
    }

    [Fact]
    public void Nobody_can_hold_on_to_the_boat_where_it_hides_them()
    {
        Begin(Trawler.Key);
        Put(0, -4.9f, -1.7f, 3);
        foreach (var hand in (string[])[INPUT_GRAB_LEFT, INPUT_GRAB_RIGHT]) Bruiser(0).inputHandler!.SetDigitalInput(hand, true);
        Bruiser(0).inputHandler!.SetAnalogueInput(INPUT_VERTICAL_MOVEMENT, 1); // towards the boat
        Until(static () => Aboard(0).Z < -14, 10);
    }

    [Theory]
    [InlineData(-2.5f, 12)]
    [InlineData(-1, 0)]
    public void Nobody_stays_below_the_boat_where_it_hides_them(float x, float z)
    {
        Begin(Trawler.Key);
        Put(0, x, -4.5f, z);
        Bruiser(0).inputHandler!.SetAnalogueInput(INPUT_VERTICAL_MOVEMENT, 1); // towards the viewer
        Until(static () => PlaceOf(0).Y > -1, 8);
    }

    [Fact]
    public void Once_the_bow_is_awash_a_breach_lands_on_the_stern()
    {
        Begin(Trawler.Key);
        var boat = Boat;
        Until(() => boat.sinkTimer > 0.42f, 130);
        for (var i = 0; i < 2; i++) Put(i, i, 0.5f, -11);
        // The second shark would lie asleep in the other's way.
        Sharks[1].GameObject.SetActive(false);
        WindUp(search: 6);
        Until(static () => Sharks[0].breachState == SharkActor.BreachState.Travelling, 8);
        Until(() => Physics.Ray(Sharks[0].neck.Position, -Vector3.UnitY, out var below, 3, Ground.Stage) && below.Body == boat.trawlerHull, 9);
        Assert.True(boat.Transform.PointToLocal(Sharks[0].neck.Position).Z < -8);
    }

    [Theory]
    [InlineData(GameModeEnum.Melee, 7.5f, 0)]
    [InlineData(GameModeEnum.Waves, 4.9f, 0.2f)] // in the corner beside the steps
    [InlineData(GameModeEnum.Waves, 4.9f, 1)]
    public void A_swimming_pilot_comes_aboard_by_the_steps(GameModeEnum mode, float x, float z)
    {
        Begin(Trawler.Key, mode);
        Put(0, x, -1.7f, z);
        Pilots.Board(Bruiser(0));
        Until(static () => Aboard(0) is { X: < 4, Y: > 0 }, 12);
    }

    [Fact]
    public void Of_the_last_two_in_the_whirlpool_one_wins_and_stays_afloat()
    {
        Begin(Trawler.Key);
        var whirlpool = Find.First<Whirlpool>()!;
        whirlpool.Transform.Position = new Vector3(13, 0, 2);
        for (var i = 0; i < 2; i++) Bruiser(i).Put(new(12 + 2 * i, -0.5f, 2));
        whirlpool.Enabled = true;
        Until(static () => Wins.Sum() == 1, 6);
        Seconds(3);
        Assert.Single([Bruiser(0), Bruiser(1)], static bruiser => !IsGone(bruiser));
    }

    [Fact]
    public void The_whirlpool_does_not_wait_for_who_stands_hip_deep_on_the_steps_and_spares_them_once_they_have_won()
    {
        Begin(Trawler.Key);
        var whirlpool = Find.First<Whirlpool>()!;
        whirlpool.Transform.Position = new Vector3(1, 0, 7);
        Put(0, 8.1f, -1, -1);
        Put(1, 10.5f, -1.7f, 3);
        Seconds(1);
        whirlpool.Enabled = true;
        Until(static () => IsGone(Bruiser(1)), 7);
        Until(static () => Wins.Sum() == 1, 1);
        Put(0, 10.5f, -1.7f, 3);
        Seconds(3);
        Assert.False(IsGone(Bruiser(0)));
    }

    [Fact]
    public void The_tillers_swing_the_crane_and_move_its_arm_to_its_stop()
    {
        Begin(Trawler.Key);
        var crane = Find.First<Trawler_Crain>()!;
        Seconds(2);
        var (heading, angle) = (crane.crainAxle.Transform.Forward, crane.armAngle);
        Seconds(2);
        Assert.True(crane.armAngle == angle && Maths.Angle(heading, crane.crainAxle.Transform.Forward) < 4);
        var tips = Array.ConvertAll([1, -1], side =>
        {
            crane.rightJoystick.Get<Body>()!.ConstantTorque = Vector3.UnitY * 50 * side;
            Seconds(9);
            Assert.Equal(0.4f * side, crane.armAngle);
            return crane.cableTarget.Position.Y;
        });
        Assert.InRange(MathF.Abs(tips[0] - tips[1]), 4, 6);
        heading = crane.crainAxle.Transform.Forward;
        crane.leftJoystick.Get<Body>()!.ConstantTorque = Vector3.UnitY * 50;
        Seconds(2);
        Assert.InRange(Maths.Angle(heading, crane.crainAxle.Transform.Forward), 50, 100);
    }

    [Fact]
    public void Waves_keep_the_boat_afloat_and_open_its_cabins_and_the_next_melee_has_all_as_before()
    {
        Begin(Trawler.Key, GameModeEnum.Waves);
        Assert.False(Boat.IsPending(Boat.StartToSink));
        Assert.Equal([false, false], KillVolumes.Select(static volume => volume.Enabled));
        Assert.Equal((0.3f, true), (SharkActor.KZProbabilidadEmbestida, KZEsquivarTiburon.Activo));
        Assert.Equal(19, Find.AllByTag(KZPuntosLanzamiento.Etiqueta).Count);
        var outside = new HashSet<Voriz.Actor>();
        Until(() =>
        {
            outside.UnionWith(Voriz.Actor.CachedActors.Where(static enemy => enemy is { IsAI: true, initialized: true }
                && Boat.Transform.PointToLocal(Pilot.PlaceOf(enemy)) is { X: > 0, Y: < 1.5f }));
            return outside.Count == 2;
        }, 30);
        Assert.Equal(5, NavMesh.Links.Count(static link => link.Valid));

        var old = Boat;
        Match.ChangeRotationConfig(
            KZ.Config.KZConfigLoader.CreateRotationConfig([Trawler.Key], GameModeEnum.Melee, 1, random: false, 120, 9), 0);
        Until(() => old == null, 30);
        UntilRound();
        Assert.True(Boat.IsPending(Boat.StartToSink));
        Assert.Equal((1, false, false), (SharkActor.KZProbabilidadEmbestida, KZEsquivarTiburon.Activo, KZIATrepar.SinNadar));
        Put(0, 0.2f, 0, 2);
        Seconds(1);
        Assert.DoesNotContain(Find.All<TrawlerDoors>(), static door => door.doorOpen);
        var squeezed = Bruiser(1);
        Put(1, -2, 0, -2);
        Until(() => IsGone(squeezed), 1);
    }

    [Fact]
    public void Each_enemy_of_a_wave_has_its_type_its_costume_and_its_cabin()
    {
        Begin(Trawler.Key, GameModeEnum.Waves);
        var wave = KZTrawlerOleadas.TrajesDeMarinero(2, null).bruisers;
        Assert.Equal([(0, "Hobo", false), (0, "Trucker", true), (1, "Pirate", false), (2, "Scuba", true)],
            wave.Select(static (enemy, i) => (enemy.type, enemy.costume, IsUpstairs(i, 4, enemy.type))));
        Assert.False(IsUpstairs(1, 2, 0));
        for (var round = 4; round < 30; round++)
        {
            var types = KZTrawlerOleadas.TiposDeRonda(round);
            Assert.Equal((Math.Min(round + 2, 8), 0), (types.Length, types[0]));
            Assert.True((types.Count(static type => type == 1), types.Count(static type => type == 2)) is ( >= 1 and <= 4, 1 or 2));
        }

        static bool IsUpstairs(int index, int count, int type) =>
            KZWavesHooks.TryResolveAISpawn(index, count, type, out var at, out _, out _) && Boat.Transform.PointToLocal(at).Y > 3;
    }

    /// <summary>Only holds the stick towards a point of the hull, so the bruiser can't jump.</summary>
    static void Walk(Vector3 to, Func<bool> arrives, double seconds) => Until(() =>
    {
        Bruiser(0).Steer(Maths.Direction((Boat.Transform.PointToWorld(to) - PlaceOf(0)) with { Y = 0 }));
        return arrives();
    }, seconds);
}
