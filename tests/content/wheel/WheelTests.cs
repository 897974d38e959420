/*
 * Plays rounds on the wheel stage and checks how its carriages, pier, faults and hum behave over
 * simulated time. Each test calls Begin first, because the objects it works on exist only once the
 * stage has loaded. It then writes directly into live components, lets time pass with Seconds,
 * Steps or Until, and reads back joints, spins and counters. Rotator, Faults and Carriages search
 * the scene anew on each use, so a test that must follow one object through its removal keeps it
 * in a local.
 */
using Audio;
using KZ;
using KZ.Content;
using KZ.Gamemodes;
using KZ.Stages;
using KZ.UI.Menu;
using Tests.game.props;
using Tests.game.rules;
using Wire;

namespace Tests.content.wheel;

public sealed class WheelTests : MatchTest
{
    static WheelRotator Rotator => Find.First<WheelRotator>()!;

    static WheelEscalation Faults => Find.First<WheelEscalation>()!;

    /// <summary>The first is at the deck when the stage begins.</summary>
    static List<BurgerDwell> Carriages => Find.All<BurgerDwell>();

    [Fact]
    public void Loaded_the_wheel_holds_together_through_five_minutes_of_all_its_speeds()
    {
        Begin(players: 3);
        // The faults, the pending tears and the dwell counters are switched off, so no joint is
        // released on purpose and an opening can come only from load and motion.
        Faults.Enabled = false;
        Find.All<BurgerBreak>().ForEach(static tear => tear.CancelLater(tear.Break));
        Carriages.ForEach(static dwell => dwell.Enabled = false);
        var joints = Find.First<Wheel>()!.GetAllInChildren<Joint>();
        (float State, float Speed)[] modes = [(10, 20), (70, -60), (83, 95), (95, 0), (40, -20), (60, 60), (87, -95), (0, 10), (83, 95),
            (87, -95)];
        // Ten modes of 300 times 5 steps make 15,000 steps, which is five minutes at fifty steps a
        // second.
        foreach (var (state, speed) in modes)
        {
            // The riders go back to the floor at x offsets of -0.8, 0 and 0.8 for each mode, since
            // the one before may have thrown them out. Live skips a rider that is gone.
            for (var rider = 0; rider < 3; rider++) Bruiser(rider).Live()?.Put(FloorOf(Carriages[0]) + Vector3.UnitX * (rider - 1) * 0.8f);
            (Rotator.wheelState, Rotator.wheelTimer) = (state, 99);
            for (var step = 0; step < 300; step++)
            {
                Steps(5);
                Assert.All(joints, static joint => Assert.InRange(Opening(joint), 0, 0.05f));
            }
            // Spin is in radians, the table in degrees. The wheel must have settled within one
            // degree of the new speed, even after the last change from 95 to -95.
            Assert.Equal(speed, Rotator.Get<Body>()!.Spin.Z * Maths.ToDegrees, 1f);
        }

        // Measures the gap between the joint's two anchors in world space, which is zero while the
        // joint holds perfectly.
        static float Opening(Joint joint) =>
            Vector3.Distance(joint.Transform.PointToWorld(joint.Anchor), joint.Connected!.Transform.PointToWorld(joint.ConnectedAnchor));
    }

    [Fact]
    public void A_carriage_falls_with_who_stays_in_it_and_not_after_its_rider_was_removed()
    {
        Begin();
        (Faults.Enabled, Rotator.MaxSpeed) = (false, 0);
        var (stayed, left) = (Carriages[0], Carriages[1]);
        Bruiser(0).Put(FloorOf(stayed));
        Bruiser(1).Put(FloorOf(left));
        Seconds(2);
        // A single bruiser brings this count above 1, so his removal has to take off more than one
        // to reach the 0 expected below.
        Assert.True(left.bruisersInside > 1);
        NetworkServer.Destroy(Bruiser(1).GameObject);

        // Until returns the seconds it waited, so this checks how long a carriage bears its rider
        // as well as that it breaks.
        Assert.InRange(Until(() => stayed.Broken, 50), 27.5, 48.5);
        Until(() => stayed == null, 3);
        Assert.Equal((0, 2), (left.bruisersInside, left.GetAll<Joint>().Count));
        // The rider's two seconds, set against a full wait of 27.5 to 48.5 seconds, come to 0.04
        // to 0.07. The share must stay there once he is gone.
        Assert.InRange(left.Percentage, 0.03f, 0.08f);
    }

    [Fact]
    public void A_torn_carriage_waits_for_a_slow_wheel_dangles_and_then_flies_off_with_both_hangers()
    {
        Begin();
        // The hangers are collected now because they are reached through the joints, which are
        // gone by the end.
        var (carriage, hangers) = (Carriages[4], Carriages[4].GetAll<Joint>().ConvertAll(static joint => joint.Connected!));
        var anywhere = (BurgerBreak.BreakLocation)15;
        (Rotator.speed, Rotator.wheelState) = (95, 83);
        carriage.GetInParents<BurgerBreak>()!.ScheduleBreak(0, 5, anywhere, anywhere);
        Seconds(1);
        Assert.Equal(2, carriage.GetAll<Joint>().Count);
        // State 95 goes with speed 0 in the table of the first test. The tear waits for that
        // slowing: one joint is left after 4.5 seconds and none a second later.
        Rotator.wheelState = 95;
        Seconds(4.5);
        Assert.Single(carriage.GetAll<Joint>());
        Seconds(1);
        Assert.Empty(carriage.GetAll<Joint>());
        Assert.All(hangers, static hanger => Assert.Null(hanger.Live()?.Get<Joint>().Live()));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_pier_stops_at_its_limit_and_each_counted_plank_falls_after_its_crack(bool heard)
    {
        Begin();
        var pier = Find.First<PierManager>()!;
        // In the unheard case this clip is looped until GetSource has no source left, so the
        // planks must fall even if their crack finds none to play on.
        var (planks, hum) = (pier.PlankChunkRefs, pier.PlankChunkRefs[0].onPlankFallClip[0]);
        planks.ForEach(static plank => plank.breakChance = 1);
        while (!heard && AudioController.Instance.GetSource() is not null) AudioController.Instance.Play2D(hum, loop: true);
        Bruiser(0).Put(planks[0].Transform.Position);
        Until(() => planks[0].fallen, 1);
        // Triggers all planks, more than the pier may lose, so that the limit decides how many go.
        planks.ForEach(static plank => plank.OnBruiserTrigger(Bruiser(1)));

        Seconds(1);
        Assert.All(planks, static plank => Assert.InRange(plank.Transform.Position.Y, -0.2f, 0));
        Seconds(0.5);
        // Half a second after all planks still lay at deck height, the fallen ones, and no others,
        // must have lost their joint and be syncing.
        Assert.All(planks, static plank =>
            Assert.Equal(plank.fallen, plank.jointRef == null && plank.Get<Skein.StateSync.Routers.BaseSyncRouter>()!.Syncing));
        Seconds(3);
        Assert.InRange(pier.cachedChunkAllowance, 12, 14);
        Assert.Equal(pier.cachedChunkAllowance, planks.Count(static plank => plank == null));
    }

    [Fact]
    public void The_three_malfunctions_shed_stars_with_their_bulbs_race_the_record_and_drop_carriages()
    {
        Begin();
        var (faults, record, stars) = (Faults, Find.First<wheelAxle>()!, Find.All<BulbBreakerStopOnJointBreak>());
        Assert.Equal([1, 2, 3], faults.escalationOrder.Order());
        Seconds(1);
        Assert.InRange(record.Get<Body>()!.Spin.Y, 0.45f, 0.55f);
        (faults.MaximumBreakFrameDelay, faults.MaximumCarriageBreakDelay) = (0.5f, 1);
        // Three calls use up the three entries of escalationOrder, which is why the further call
        // at the end must leave Coming null.
        for (var i = 0; i < 3; i++) faults.SelectAndStartEscalation();
        // Later a carriage may lie on it and brake it.
        Seconds(2.5);
        Assert.InRange(record.Get<Body>()!.Spin.Y, 1.9f, 2.1f);
        Seconds(2.5);

        // Subtracting from nine counts a carriage as dropped whether it lies there without a joint
        // or is no longer found.
        Assert.InRange(9 - Carriages.Count(static carriage => carriage.Get<Joint>() != null), 3, 4);
        Assert.InRange(stars.Count(static star => star._broken), 3, 7);
        // Destroyed stars are left out. For the rest, the flag and the missing joint must agree in
        // both directions.
        Assert.All(stars.Where(static star => star != null), static star => Assert.Equal(star.Get<Joint>() == null, star._broken));

        faults.BeginTimer();
        faults.SelectAndStartEscalation();
        Assert.Null(faults.Coming);
    }

    [Fact]
    public void A_fitting_whose_joint_breaks_reaches_the_client_by_its_number()
    {
        Begin();
        var stars = Find.All<BulbBreakerStopOnJointBreak>();
        stars[5].Get<Joint>()!.Snap();
        // The numbers -1 and 9 must neither throw nor break a star, so only the one whose joint
        // snapped is expected.
        BulbBreakManager.Break(-1);
        BulbBreakManager.Break(9);
        Steps(5);
        Assert.Equal([stars[5]], stars.Where(static star => star._broken));
    }

    [Fact]
    public void Its_hum_is_silent_in_a_pause()
    {
        Begin();
        var hum = Find.All<AudioSource>().Find(static source => source.Clip.Live()?.Name == "wheel-hum-loop")!;
        foreach (var paused in (bool[])[true, false])
        {
            PauseManager.Instance!.SetPaused(paused);
            Seconds(1.5);
            Assert.Equal(paused, hum.Mute);
        }
    }

    /// <summary>
    /// Takes a point 2.5 below the carriage's origin in its own space, so the result follows its
    /// tilt and movement.
    /// </summary>
    static Vector3 FloorOf(BurgerDwell carriage) => carriage.Transform.PointToWorld(new(0, -2.5f, 0));

    static void Begin(int players = 2)
    {
        Play(BigWheel.Key, GameModeEnum.Libre, players);
        LetGullsSleep();
        UntilRound();
        Seconds(0.2);
    }
}
