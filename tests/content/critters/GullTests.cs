/*
 * Checks how gulls hunt, carry, drop, sleep, choose their routes and react to punches, on the gull
 * station that the base class sets up. Most tests get a single waking gull from OneGull, give it a
 * target and step the game until its state or its joint changes. Hunts depend on dice, so those
 * tests either count successes over several seeds or repeat the try until one works.
 */
using KZ.FSM.Bird;
using KZ.Game.Critters;
using KZ.Show;

namespace Tests.content.critters;

public sealed class GullTests : CritterTest
{
    static CritterEscalationManager Flock => Find.First<CritterEscalationManager>()!;
    static InteractableObject Toy => Find.ByName("Skittle")!.Get<InteractableObject>()!;

    [Fact]
    public void A_gull_carries_a_resting_bruiser_to_a_drop_node_in_half_of_its_tries()
    {
        var (gull, carried) = (OneGull(), 0);
        for (var seed = 1; seed <= 20; seed++)
        {
            Dice.StartRun(seed);
            Lay(new GullStation().Bait);
            Seconds(2);
            // A failed grab goes to the next seed but still counts as a try, so ten of all twenty
            // have to reach the node.
            if (!Takes(gull)) continue;
            Until(() => gull.joint == null, 20);
            // Measured at the moment the joint goes, so letting go on the way does not count.
            if (Vector3.Distance(gull.body!.Position, gull.dropNode!.Transform.Position) < gull.dropNode.radius + 0.5f) carried++;
            Seconds(4);
        }
        Assert.InRange(carried, 10, 20);
    }

    [Fact]
    public void A_gull_drops_a_toy_on_a_bruiser()
    {
        var (gull, toy, hits) = (OneGull(), Toy.cachedRigidbody!, 0);
        Flock.birdDropOnTargetChance = 100;
        for (var seed = 1; seed <= 6; seed++)
        {
            Dice.StartRun(seed);
            Lay(new(2, CritterStation.Pier, 0));
            toy.Teleport(new(-2.5f, CritterStation.Pier + 0.4f, 1), Quaternion.Identity);
            // The toy may still be moving from the try before, and Teleport is given only a place
            // and a rotation.
            toy.Velocity = default;
            gull.SetTarget(Toy.interactableObjectData);
            if (!Within(10, () => gull.GetCurrentState() == BirdStateID.DropOnActor)) continue;
            Until(() => gull.joint == null, 15);
            // Needs both nearness to the head and a fall faster than 6, so a toy that merely lies
            // beside the bruiser is no hit.
            if (Within(1, () => Vector3.Distance(toy.Position, Bait.bodyHandeler.Head.Position) < 0.8f && toy.Velocity.Y < -6)) hits++;
            Assert.Equal(BirdStateID.Wandering, gull.GetCurrentState());
        }
        Assert.InRange(hits, 3, 6);
    }

    [Fact]
    public void A_gull_lets_go_at_any_punch_and_a_hard_one_knocks_it_out_although_it_turns_on_the_bruiser()
    {
        var gull = OneGull();
        Until(() => Takes(gull), 60);
        // Plenty of health first, so that the punch loosens the grip without knocking the gull
        // out. With 5 left, the same punch does.
        gull.health = gull.maxHealth = 1000;
        Punch(gull.body!);
        Steps(4);
        Assert.Null(gull.joint.Live());
        Assert.NotEqual(BirdStateID.Unconscious, gull.GetCurrentState());

        gull.health = gull.maxHealth = 5;
        Punch(gull.body!);
        Steps(4);
        Assert.Equal(BirdStateID.Unconscious, gull.GetCurrentState());
        // Full health is the sign of waking, and it must come within the gull's own longest faint.
        Until(() => gull.health == gull.maxHealth, gull.maxUnconsciousTime + 0.1);
    }

    [Fact]
    public void A_victim_that_is_removed_leaves_no_joint_and_the_gull_wanders_off()
    {
        var gull = OneGull();
        Until(() => Takes(gull), 60);
        // The gull has four joints of its own. The helper expects five while the grip holds and
        // four after the bait is gone.
        RemoveBaitFrom(gull, ownJoints: 4);
        Assert.Equal(BirdStateID.Wandering, gull.GetCurrentState());
    }

    /// <summary>
    /// The rows have chances of 0 or 100, so the outcome is certain. No anger gives Idle whatever
    /// the chances are. 40 and 60 add up to 100, and with no chance for a toy the bruiser is
    /// chosen. With both chances at 100 the toy wins, and with both at 0 even full anger leads to
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 100, 100, BirdStateID.Idle)]
    [InlineData(100, 0, 100, 100, BirdStateID.AttackEnvironment)]
    [InlineData(40, 60, 0, 100, BirdStateID.AttackActor)]
    [InlineData(0, 100, 0, 0, BirdStateID.Idle)]
    public void The_aggression_roll_adds_both_angers_and_asks_for_a_toy_first(float own, float shared, float toys, float bruisers,
        BirdStateID state)
    {
        var (gull, flock) = (OneGull(), Flock);
        gull.LocalAnger = own;
        flock.BirdCollectiveAnger = shared;
        flock.BirdAttackEnvironmentChance = toys;
        flock.BirdAttackPlayerChance = bruisers;
        for (var i = 0; i < 20; i++)
        {
            // Starts the gull anew before each roll, so that the state left by the last roll is
            // not taken for a new result.
            gull.StartBird();
            gull.CheckToGoAggressive();
            Assert.Equal(state, gull.GetCurrentState());
        }
    }

    [Fact]
    public void Routes_lead_from_neighbour_to_neighbour_and_all_carriers_of_one_thing_share_their_goal()
    {
        var (gull, flock) = (OneGull(), Flock);
        var nodes = flock.movementNodes!;
        var (left, right) = (nodes.MinBy(static node => node!.Transform.Position.X)!,
            nodes.MaxBy(static node => node!.Transform.Position.X)!);
        var route = CritterEscalationManager.BirdRouteNodeToNode(left, right);
        // Both ends are part of the route, so three nodes mean one stop between the outermost two.
        Assert.Equal((3, left, right), (route.Count, route[0], route[^1]));
        Assert.All(route.Zip(route.Skip(1)), static leg => Assert.Contains(leg.Second, leg.First.adjacentNodes!));
        // A route to a perch holds the perch alone, without the node it starts from.
        Assert.Equal([flock.idleNodes![0]!], CritterEscalationManager.BirdRouteNodeToNode(left, flock.idleNodes[0]));

        gull.RouteCheck(CritterEscalationManager.RouteType.Idle);
        Assert.Equal(gull.idleNode, gull.activeMovementNodes![^1]);

        var (toy, west, east) = (Toy.GameObject, new Vector3(-6, 4, 0), new Vector3(6, 4, 0));
        // The first asker settles the goal. One from the far side gets the same until the attack
        // is called off, and then a goal is chosen afresh.
        var goal = flock.GetAttackTargetNode(west, toy, kill: true);
        Assert.Equal(goal, flock.GetAttackTargetNode(east, toy, kill: true));
        flock.StopAttackingTarget(toy);
        Assert.NotEqual(goal, flock.GetAttackTargetNode(east, toy, kill: true));
    }

    [Fact]
    public void A_sleeping_gull_lies_still_and_an_unknown_state_id_changes_nothing()
    {
        // A gull that is awake may come to perch here, and would push the sleeper off.
        Begin(new GullStation());
        LetGullsSleep();
        var sleeper = Flock.birds![1]!;
        var parts = sleeper.GetAllInChildren<Body>();
        Seconds(1);
        // Taken after a second of settling, so that the small movements of coming to rest do not
        // count.
        var before = parts.ConvertAll(static part => (part.Position, part.Rotation));
        // The casts compile and run for numbers that have no state, so the machine itself has to
        // ignore them.
        foreach (var id in (int[])[10, -1, int.MaxValue]) sleeper.birdMachine!.SetStateByID((BirdStateID)id);
        Seconds(15);
        Assert.IsType<SleepState>(sleeper.birdMachine!.currentState);
        Assert.All(parts.Zip(before), static part => Assert.True(
            Vector3.Distance(part.First.Position, part.Second.Position) < 0.01f
                && Maths.Angle(part.First.Rotation, part.Second.Rotation) < 2,
            $"{part.First.Name} {part.First.Position} {part.Second.Position} {Maths.Angle(part.First.Rotation, part.Second.Rotation)}"));
    }

    [Fact]
    public void Without_a_time_limit_the_gulls_have_the_temper_of_a_rounds_end()
    {
        // Zero seconds stand for a round without a time limit.
        Begin(new GullStation(), seconds: 0);
        Steps(2);
        Assert.Equal(20, Flock.IdleToWanderValue, 0.01f);
        Until(static () => Flock.birds!.All(static gull => gull!.birdActive), 3);
    }

    /// <summary>The others sleep on, and this one attacks only when it is told to.</summary>
    static BirdActor OneGull()
    {
        Begin(new GullStation());
        var flock = Flock;
        // Everyone is put to sleep before the first gull is woken. The empty curve and the zero
        // anger are set in between, so that they hold from its first moment awake.
        LetGullsSleep();
        (flock.AggressionScaling, flock.birds![0]!.FleeAnger) = (new Curve(), 0);
        flock.birds[0]!.StartBird();
        Steps(2);
        return flock.birds[0]!;
    }

    /// <summary>
    /// Sends the gull after the bait and reports within ten seconds of game time whether it carries
    /// him. A miss gives false and not a failed test, so callers can try again.
    /// </summary>
    static bool Takes(BirdActor gull)
    {
        gull.SetTarget(Bait);
        return Within(10, () => gull.GetCurrentState() == BirdStateID.CarryActor);
    }
}
