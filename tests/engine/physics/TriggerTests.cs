/*
 * Checks which callbacks triggers raise, how often and in what order. Zone makes a trigger with a
 * Witness that writes down what enters and leaves; the tests move, switch or destroy one of the
 * partners, step, and compare the lists. Callbacks come with the steps, so a change needs at least
 * one before it can be seen.
 */
namespace Tests.engine.physics;

public class TriggerTests : PhysicsTest
{
    /// <summary>
    /// Without a body of its own; tests that need one add it to the returned witness's object.
    /// </summary>
    static Witness Zone(Vector3 position, float size = 2)
    {
        var zone = new GameObject("Zone");
        zone.Transform.Position = position;
        zone.Add<BoxCollider>(box => (box.Size, box.Trigger) = (new Vector3(size), true));
        return zone.Add<Witness>();
    }

    [Fact]
    public void A_trigger_sees_falling_kinematic_and_sleeping_bodies_once_each_and_no_static_ground()
    {
        Ground();
        var sleeper = Crate(new Vector3(0.6f, 0.49f, 0), size: 0.5f);
        sleeper.Name = "Sleeper";
        Seconds(2);
        Assert.True(sleeper.Asleep);
        // Made only after the crate fell asleep, so it must find a body that no longer moves. It
        // reaches down to -0.25 and thus into the ground, which must not be reported.
        var seen = Zone(new Vector3(0, 1, 0), size: 2.5f);
        var slider = Crate(new Vector3(-9, 1, 0), size: 0.5f);
        slider.Kinematic = true;
        Steps(2);
        Assert.Equal(["entered Sleeper"], seen.Heard);

        Ball(new Vector3(0, 4, 0));
        for (var i = 0; i < 50; i++)
        {
            // 50 steps of 0.2 m lead from -9 to 1, into the zone, but only after the ball has
            // fallen in.
            slider.MoveTo(slider.Position + new Vector3(0.2f, 0, 0));
            Steps(1);
        }
        Assert.Equal(["entered Sleeper", "entered Ball", "entered Crate"], seen.Heard);
        Assert.True(sleeper.Asleep);
        var stays = seen.TriggerStays;
        Steps(1);
        // One step counts one stay for each of the three inside, the sleeper included.
        Assert.Equal(stays + 3, seen.TriggerStays);
    }

    [Fact]
    public void A_moving_trigger_that_meets_many_at_once_hears_of_the_oldest_first()
    {
        // Their places shuffle the solver's tree.
        var dice = new Dice(1);
        var expected = new List<string>();
        for (var i = 0; i < 30; i++)
        {
            var ball = Ball(dice.InSphere() * 0.4f);
            ball.Name = $"Ball {i}";
            ball.Kinematic = true;
            expected.Add($"entered Ball {i}");
        }
        // Far above the balls at first, so that nothing has entered before the jump.
        var seen = Zone(new Vector3(0, 9, 0));
        var carrier = seen.GameObject.Add<Body>();
        carrier.Kinematic = true;
        Steps(1);
        // The jump puts all 30 balls inside within one step; the order of the list can then come
        // only from the order in which they were made.
        carrier.Position = Vector3.Zero;
        Steps(2);
        Assert.Equal(expected, seen.Heard);
    }

    [Theory]
    [InlineData("body away")]
    [InlineData("body off")]
    [InlineData("body destroyed")]
    [InlineData("trigger destroyed")]
    [InlineData("trigger off")]
    [InlineData("trigger solid")]
    [InlineData("ignored")]
    public void A_collider_that_vanishes_inside_a_trigger_raises_its_exit(string what)
    {
        var seen = Zone(new Vector3(0, 5, 0));
        var zone = seen.Get<BoxCollider>()!;
        var crate = Crate(new Vector3(0, 5, 0), size: 0.5f);
        // Without gravity the crate stays in the middle of the zone until the chosen change.
        crate.UsesGravity = false;
        var told = crate.GameObject.Add<Witness>();
        Steps(20);
        Assert.Equal(["entered Zone"], told.Heard);
        switch (what)
        {
            case "body away": crate.Position = new Vector3(9, 5, 0); break;
            case "body off": crate.GameObject.SetActive(false); break;
            case "body destroyed": crate.GameObject.Destroy(); break;
            case "trigger destroyed": zone.Destroy(); break;
            case "trigger off": zone.Enabled = false; break;
            case "trigger solid": zone.Trigger = false; break;
            default: Physics.Ignore(zone, crate.Get<BoxCollider>()!); break;
        }
        Steps(3);
        // A trigger that turns solid while the crate is inside also begins a contact, which is
        // left out of the count. There remain one entry and one exit.
        Assert.Equal(2, seen.Heard.Count(line => !line.StartsWith("began")));
        Assert.StartsWith("exited", seen.Heard[1]);
        // A crate that is switched off or destroyed takes its own witness with it, so only the
        // zone's is asked in those cases.
        if (what is not ("body off" or "body destroyed")) Assert.Equal("exited Zone", told.Heard[1]);
    }

    [Fact]
    public void Two_triggers_see_each_other_when_one_has_a_body()
    {
        var first = Zone(Vector3.Zero);
        var second = Zone(new Vector3(1, 0, 0));
        Steps(3);
        // They overlap by 1 m, but two triggers without any body do not notice each other.
        Assert.Empty(first.Heard);
        second.GameObject.Add<Body>(body => body.Kinematic = true);
        Steps(3);
        Assert.Equal(["entered Zone"], first.Heard);
        Assert.Equal(["entered Zone"], second.Heard);
        // Of the three steps the first brings the entry, and the other two count as stays.
        Assert.Equal(2, second.TriggerStays);
    }
}
