/*
 * Checks the incinerator stage: belts, electric puddle, fan, lift with its buttons and cables,
 * flames and hearth. Each test starts with Bake, which opens the stage for two players and stops
 * the lift from choosing floors at random. After that bruisers and bodies are put at fixed
 * coordinates, time is stepped, and the outcome is read from the components. Lift and Hips look
 * their object up on each use and so give its present state.
 */
using KZ.Content;
using KZ.Gamemodes;
using KZ.Show;
using Skein.Pooling;
using Tests.game.rules;
using Voriz;
using static KZ.NetworkedInput.InputState;

namespace Tests.content.works;

public sealed class IncineratorTests : MatchTest
{
    static Lift Lift => Find.First<Lift>()!;
    static Vector3 Hips => Bruiser(0).bodyHandeler.Hips.Position;

    static void Bake(GameModeEnum mode = GameModeEnum.Melee)
    {
        Play(Incinerator.Key, mode, players: 2);
        Lift.randomFloor = false;
    }

    /// <summary>
    /// Lets a new toy fly for 0.3 seconds and destroys it. At speed 8 that is a flight of about 2.4
    /// units, so the target must be closer than that.
    /// </summary>
    static void Throw(Func<GameObject> make, Vector3 from, Vector3 velocity)
    {
        var toy = make();
        toy.Transform.Position = from;
        toy.Get<Body>()!.Velocity = velocity;
        Seconds(0.3);
        toy.Destroy();
    }

    [Theory]
    [InlineData(1.2f)]
    [InlineData(3.6f)]
    public void Untouched_parcels_ride_into_the_oven(float speed)
    {
        Bake();
        Find.All<Belt>().ForEach(belt => belt.Speed = speed);
        var boxes = Find.All<IncineratorBox>();
        // Keeps the latest position of each active box and, once it turns inactive, moves that
        // position to the ends. Remove fails for a box not seen active since, so one ride counts
        // once.
        var (last, ends) = (new Dictionary<IncineratorBox, Vector3>(), new List<Vector3>());
        Until(() =>
        {
            foreach (var box in boxes)
            {
                if (box.Active) last[box] = box.Transform.Position;
                else if (last.Remove(box, out var end)) ends.Add(end);
            }
            return ends.Count >= 12;
        }, 65);
        // The last place seen must lie at the oven, so a parcel that fell off the belt and
        // vanished elsewhere fails.
        Assert.All(ends, static end => Assert.True(end is { X: > -1.5f and < 1.5f, Y: > -2, Z: > 5 }, $"{end}"));
    }

    [Fact]
    public void The_puddle_throws_and_hurts_only_while_it_is_live()
    {
        Bake();
        var (status, live) = (Bruiser(0).statusHandeler, Find.First<ElectricShockPool>()!.Get<Collider>()!);
        Bruiser(0).Put(new(0, 0, -3.4f));
        var whole = status.health;
        Until(() => live.Enabled, 10);
        // He has stood in the puddle all this time, so unchanged health shows that it does no harm
        // before its collider is enabled.
        Assert.Equal(whole, status.health);

        // The extremes are kept over all 150 steps, because the throw is brief and the health at
        // the end need not be the lowest.
        var (fastest, least) = (0f, whole);
        for (var step = 0; step < 150; step++)
        {
            Steps(1);
            (fastest, least) = (Math.Max(fastest, Bruiser(0).bodyHandeler.Hips.PartRigidbody!.Velocity.Length()), Math.Min(least, status.health));
        }
        Assert.InRange(whole - least, 12, whole);
        Assert.True(fastest > 1.5f, $"{fastest}");
    }

    [Fact]
    public void The_fan_lifts_a_bruiser_to_the_roof_and_then_pulls()
    {
        Bake();
        var fan = Find.First<FanForce>()!;
        Bruiser(0).Put(new(-4.4f, 0, 3.8f));
        Until(() => fan.fanState == FanForce.FanState.Accelerating, 9);
        Until(static () => Hips.Y > 3.4f, 5);
        Until(() => fan.fanState == FanForce.FanState.Stoped, 9);
        // Waiting for the stop first makes sure that this is the next run of the fan and not still
        // the one that lifted him.
        Until(() => fan.fanState == FanForce.FanState.Accelerating, 5);
        Assert.Equal(FanForce.ForceType.Pull, fan.forceType);
    }

    [Fact]
    public void The_lift_obeys_its_buttons_and_carries_its_rider()
    {
        Bake();
        Bruiser(0).Put(new(4.4f, 0, 3.8f));
        Bruiser(0).Steer(Vector3.UnitZ);
        Until(static () => Lift.targetFloor == 1, 3);
        Bruiser(0).Steer(default);
        Seconds(2);
        Assert.InRange(Hips.Y, 3.2f, 4.2f);

        Bruiser(0).Put(new(8, 0, -3));
        // With the bruiser out of the way, only the ball can have pressed the button that brings
        // the lift down.
        Throw(static () => Toys.Ball(0.2f), new(2.95f, 0.95f, 4.4f), Vector3.UnitZ * 8);
        Seconds(2);
        Assert.Equal(0, Lift.Transform.Position.Y, 0.01f);
    }

    [Fact]
    public void Nobody_outlasts_the_others_hanging_in_the_shaft_of_the_raised_lift()
    {
        Bake();
        // Raising the lift first leaves the shaft open, so he can hang there by both hands, and
        // must be dead within ten seconds.
        Lift.ChangeFloor(1);
        Seconds(2);
        Bruiser(0).Put(new(4.4f, 0.2f, 4.5f), facing: Vector3.UnitZ);
        Bruiser(0).Press(INPUT_GRAB_LEFT);
        Bruiser(0).Press(INPUT_GRAB_RIGHT);
        Until(static () => Bruiser(0).actorState == Actor.ActorState.Dead, 10);
    }

    [Theory]
    [InlineData(GameModeEnum.Melee, true)]
    [InlineData(GameModeEnum.KingOfTheHill, false)]
    public void In_melee_a_few_punches_cut_a_cable_and_after_the_second_the_lift_falls_straight_down(GameModeEnum mode, bool cuts)
    {
        Bake(mode);
        Bruiser(1).Put(new(-8, 0, -3));
        // Without targets the buttons cannot move the lift when a punch or a body touches them.
        foreach (var button in Find.All<LiftButton>()) button.targetLifts = [];
        var blows = new int[2];
        foreach (var cable in Find.All<ElevatorBreak>())
        {
            // On the second pass this also shows that the lift still hangs in place with one cable
            // cut.
            Assert.Equal(0, Lift.Transform.Position.Y, 0.01f);
            // Cable 0 gives -1 and cable 1 gives 1. The bruiser stands 0.75 to that side of the
            // cable and faces back towards it.
            var side = cable.cable * 2 - 1;
            // The limit of 30 ends the loop in the mode where cables cannot be cut, and when
            // punches keep missing.
            for (var punch = 0; punch < 30 && !Lift.broken[cable.cable]; punch++)
            {
                var before = cable.health;
                Bruiser(0).Put(cable.Transform.Position with { Y = 0 } + Vector3.UnitX * (side * 0.75f), facing: -side * Vector3.UnitX);
                Seconds(0.3);
                var hand = punch % 2 == 0 ? INPUT_GRAB_LEFT : INPUT_GRAB_RIGHT;
                Bruiser(0).Press(hand);
                Seconds(0.1);
                Bruiser(0).Press(hand, down: false);
                Seconds(0.5);
                // Only a loss of more than 0.2 counts as a blow, so misses do not spoil the count
                // of three to six.
                if (cable.health < before - 0.2f) blows[cable.cable]++;
            }
        }
        Assert.True(Lift.broken.All(broken => broken == cuts), $"after {blows[0]} and {blows[1]} blows");
        if (!cuts) return;

        Assert.All(blows, static count => Assert.InRange(count, 3, 6));
        // The lift is asked to go up but must fall below -8, with x and z within 0.01 of its
        // shaft.
        Lift.ChangeFloor(1);
        Seconds(1);
        Assert.True(Lift.Transform.Position is { X: > 4.39f and < 4.41f, Y: < -8, Z: > 3.79f and < 3.81f });
    }

    [Fact]
    public void Who_touches_the_flames_burns_and_goes_out_after_four_seconds()
    {
        Bake();
        var driver = Bruiser(0).controlHandeler;
        Bruiser(0).Put(new(0, 0, 5.4f));
        Steps(3);
        // Putting him back 37 times, 0.1 seconds apart, keeps him away from the flames for 3.7
        // seconds. He must still burn then and be out at 4.3, which brackets the four seconds.
        for (var i = 0; i < 37; i++)
        {
            Bruiser(0).Put(new(-7, 0, -3));
            Seconds(0.1);
        }
        Assert.True(driver.burning);

        Seconds(0.6);
        Assert.False(driver.burning);
    }

    [Fact]
    public void The_hearth_sends_toys_back_without_their_holder_and_destroys_the_chimney()
    {
        Bake();
        var (toy, duct) = (Find.ByName("Rolling pin")!.Get<Body>()!, Find.ByName("Duct 4")!.Get<Body>()!);
        Find.All<PoolSpawner>().ForEach(static spawner => spawner.SpawnStarter = false);
        toy.Position = new(0.7f, 0, 6.6f);
        duct.Position = new(-0.8f, 0, 6.6f);
        // The duct is set loose so that it moves as a free body in the hearth.
        duct.Kinematic = false;
        var holder = new GameObject("Holder").Add<Body>();
        holder.Position = toy.Position;
        var grip = holder.GameObject.Add<FixedJoint>(joint => joint.Connected = toy);
        Seconds(2);
        // The duct is destroyed while the toy lives on and returns to z below 5. Its joint to the
        // holder must have been removed on the way.
        Assert.True(duct == null && grip == null);
        Assert.True(toy.Position is { Y: > 0, Z: < 5 }, $"{toy.Position}");
    }
}
