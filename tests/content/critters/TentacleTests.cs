/*
 * Tests a tentacle's attack, hold and release, and the timetable by which several of them enter a
 * round. Most tests begin a TentacleStation with one bait and read the arm through the Arm
 * property. Rest and Attack bypass the arm's own timing: the first brings it to idle, the second
 * starts an attack at once, so each try sets out from a like state. The timetable test plays a
 * real round on the aquarium stage instead and reads TentacleMechanics.
 */
using KZ.Content;
using KZ.Gamemodes;
using KZ.Show;

namespace Tests.content.critters;

public sealed class TentacleTests : CritterTest
{
    static TentacleController Arm => Find.First<TentacleController>()!;

    [Fact]
    public void A_tentacle_takes_who_stands_near_in_eight_tries_of_ten_and_always_lets_go()
    {
        Begin(new TentacleStation());
        var (arm, taken) = (Arm, 0);
        for (var i = 0; i < 10; i++)
        {
            // A seed of its own makes each try repeatable and different from the others.
            Dice.StartRun(i);
            Lay(new(0, CritterStation.Pier, -2.5f));
            Rest(arm);
            // The bait waits elsewhere until the arm is at rest, then is laid near it. The first
            // argument grows from 150 to 208.5 and the second cycles through 3, 3.5, 4 and 4.5:
            // for i = 5 they are 182.5 and 3.5.
            Lay(new Vector3(0, CritterStation.Pier, 5) + Seats.PointAt(150 + i * 6.5f, 3 + i % 4 * 0.5f));
            if (!Attack(arm)) continue;
            taken++;
            Until(() => !arm.hasObject, arm.ForceReleaseTime + 0.1);
            Assert.All(arm.segments, static segment => Assert.Null(segment!.joint));
        }
        Assert.InRange(taken, 8, 10);
    }

    [Fact]
    public void A_tentacle_that_waves_its_catch_about_flings_it_far()
    {
        Begin(new TentacleStation());
        var (arm, far) = (Arm, 0);
        for (var seed = 1; seed <= 6; seed++)
        {
            Dice.StartRun(seed);
            Lay(new TentacleStation().Bait);
            Until(() => arm.hasObject, 60);
            // Switched off before the chance is set by hand, so that the 40 stands for the rest of
            // this hold.
            Find.First<TentacleMechanics>()!.Enabled = false;
            arm.targetedAttackChance = 40;
            var bait = Bait;
            // The tentacle may fling the bruiser straight into the kill volume.
            Until(() => !arm.hasObject || bait == null, arm.ForceReleaseTime);
            var from = bait != null ? bait.bodyHandeler.Hips.Position : default;
            // Only the way over the ground counts, since Y is cleared: a bait that sinks 5 and
            // drifts 2 is not far. One that is gone counts as far, and the default start is then
            // not read.
            if (Within(2, () => bait == null || ((bait.bodyHandeler.Hips.Position - from) with { Y = 0 }).Length() > 3)) far++;
        }
        Assert.InRange(far, 3, 6);
    }

    [Fact]
    public void A_bold_tentacle_drowns_its_catch_and_hunts_again_once_that_is_gone()
    {
        Begin(new TentacleStation());
        Find.First<TentacleMechanics>()!.startingTargetedAttackChance = 100;
        var (arm, bait) = (Arm, Bait);
        arm.forgivePlayerChance = 0;
        Until(() => bait == null, 90);
        Until(() => !arm.hasObject, arm.ForceReleaseTime);
        Lay(new TentacleStation().Bait);
        Until(() => arm.hasObject, 60);
    }

    [Fact]
    public void A_victim_that_is_removed_leaves_no_joint_on_a_tentacle()
    {
        Begin(new TentacleStation());
        Until(static () => Arm.hasObject, 60);
        // Segments in a row are linked by one joint fewer than there are segments; those are the
        // arm's own and remain.
        RemoveBaitFrom(Arm, ownJoints: Arm.segments.Length - 1);
    }

    /// <summary>
    /// The second number is the span that the entries are spread over: 300 gives 200 and 160 gives
    /// 60, while 105 and 0 both give 200.
    /// </summary>
    [Theory]
    [InlineData(300, 200)]
    [InlineData(160, 60)]
    [InlineData(105, 200)]
    [InlineData(0, 200)]
    public void The_tentacles_enter_one_by_one_within_the_round_less_a_hundred_seconds(int limit, float span)
    {
        LocalGame.EnterMany(2);
        LocalGame.Start(Aquarium.Key, GameModeEnum.Melee, seconds: limit);
        UntilRound();
        var pace = Find.First<TentacleMechanics>()!;
        var (first, step) = (pace.tentacleTimes[0], (span - pace.tentacleTimes[0]) / 6);
        Assert.InRange(first, 12, 20);
        // After the first, each entry falls in a slot of its own. With a span of 200 and a first
        // time of 14 the step is 31, so entry 3 lies between 76 and 107.
        Assert.All(pace.tentacleTimes.Index().Skip(1), entry => Assert.InRange((entry.Item - first) / step, entry.Index - 1, entry.Index));

        pace.stageTimer = first;
        Steps(2);
        Assert.Equal([pace.tentacles![0]], pace.tentacles.Where(static arm => arm!.attackPosition.Y > Tentacle.Hidden));
        // With the step of 31 from such a round, this is 12 - 5.17, or about 6.83.
        Assert.All(pace.tentacles, arm => Assert.Equal(12 - step / 6, arm!.idleTime, 0.01f));
    }

    /// <summary>Until it stands at ease, and stays so.</summary>
    static void Rest(TentacleController arm) => Until(() =>
    {
        // Zero runs out whatever other state the arm is in, and 99 keeps it from leaving idle
        // while the tip settles.
        arm.stateTimer = arm.state == TentacleControllerState.Idle ? 99 : 0;
        return !arm.hasObject && arm.state == TentacleControllerState.Idle && arm.RootSegment!.RootToTarget() < 0.3f;
    }, 40);

    /// <summary>Starts an attack of the longest kind that a round begins with, and returns whether the tentacle took hold.</summary>
    static bool Attack(TentacleController arm)
    {
        arm.SetState(TentacleControllerState.AttackingTarget, 0);
        arm.stateTimer = 6;
        // The segments are told by hand once state and timer are set, so that they take part in
        // this attack.
        foreach (var segment in arm.segments) segment!.OnStateChanged(arm.state);
        return Within(6, () => arm.hasObject);
    }
}
