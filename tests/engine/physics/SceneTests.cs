/*
 * Builds the show scenes, lets them run and measures what they are meant to show: stacks that
 * rest, a chain that does not stretch, a belt that carries and a bridge that breaks in one place.
 * A test calls Build once, then steps, then reads the bodies the scene hands out. Their sizes and
 * speeds come from the scenes' own constants where there are any.
 */
using KZ.Show;

namespace Tests.engine.physics;

/// <summary>The show scenes do what they promise.</summary>
public class SceneTests : PhysicsTest
{
    [Fact]
    public void Stacked_crates_stand_and_sleep_and_only_a_disturbed_column_wakes()
    {
        var scene = new PhysicsStack();
        scene.Build();
        Seconds(5);
        foreach (var stack in scene.Stacks)
        {
            for (var storey = 0; storey < stack.Length; storey++)
            {
                Assert.True(stack[storey].Asleep);
                // An ideal centre lies at storey + 0.5; the crates may be pressed down by 0.1 m
                // and rise by 0.05.
                Assert.InRange(stack[storey].Position.Y, storey + 0.4f, storey + 0.55f);
                Assert.True(stack[storey].Transform.Up.Y > 0.999f);
            }
        }

        scene.Stacks[7][0].GameObject.Destroy();
        // Few steps, so the crates above have lost their support and woken but still have no time
        // to come to rest again.
        Steps(3);
        // The destroyed crate remains in the array and compares equal to null, so it is passed
        // over before its sleep is asked for.
        for (var i = 0; i < scene.Stacks.Count; i++)
            Assert.Equal(i == 7, Array.Exists(scene.Stacks[i], crate => crate != null && !crate.Asleep));
    }

    [Fact]
    public void A_light_chain_carries_a_heavy_load_for_five_minutes_without_stretching()
    {
        var scene = new PhysicsChain();
        scene.Build();
        // Five minutes at 50 steps a second, 15,000 steps, each checked, so that slow creep shows
        // up as well as a short jerk.
        for (var step = 0; step < 5 * 60 * 50; step++)
        {
            Steps(1);
            // From the fixed point to the spot half a metre above the load's centre, and not the
            // sum of the joints' gaps.
            var length = Vector3.Distance(scene.Top, scene.Load.Transform.PointToWorld(new Vector3(0, 0.5f, 0)));
            Assert.True(length < PhysicsChain.Links * PhysicsChain.LinkLength * 1.02f, $"{length} m long in step {step}");
        }
    }

    [Fact]
    public void A_belt_carries_crates_at_its_speed_and_drops_them_at_its_end()
    {
        var scene = new PhysicsBelt();
        scene.Build();
        // Lets the crates settle and take on the belt's speed before the measuring begins.
        Seconds(0.5);
        var first = scene.Crates[0];
        var start = first.Position.X;
        Seconds(2);
        Assert.InRange(first.Position.X - start, PhysicsBelt.Speed * 2 * 0.98f, PhysicsBelt.Speed * 2 * 1.02f);
        // The belt drives what lies on it but must itself stay in its place, exactly.
        Assert.Equal(new Vector3(0, 2, 0), scene.Belt.Position);
        Seconds(5);
        Assert.All(scene.Crates, crate => Assert.True(crate.Position.X > 6 && crate.Position.Y < 2));
    }

    [Fact]
    public void A_bridge_bears_four_blocks_and_breaks_only_where_a_fifth_one_falls()
    {
        var scene = new PhysicsBridge();
        scene.Build();
        // Just before the fifth block comes down; until then each plank must still have its joint.
        Seconds(2.9);
        Assert.All(scene.Planks, plank => Assert.True(plank.Get<FixedJoint>() != null));
        Seconds(2);
        Assert.Equal(5, scene.Blocks.Count);
        // A joint that breaks is gone from its plank, so Get finds none. Only plank 4 may have
        // lost it.
        for (var i = 0; i < PhysicsBridge.PlankCount; i++) Assert.Equal(i == 4, scene.Planks[i].Get<FixedJoint>() == null);
    }
}
