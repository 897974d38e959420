/*
 * Runs one tumbling heap twice, with a restart between, and demands bit for bit the same end.
 * Tumble turns parallel solving on, builds the heap from a fixed seed and returns the final
 * places; Jumpy makes them depend on the order of the callbacks.
 */
namespace Tests.engine.physics;

/// <summary>Threads shuffle the solver's order here as hash seeds do between processes; `bench repeat` compares two of those.</summary>
public sealed class RepeatTests : PhysicsTest
{
    [Fact]
    public void A_second_run_gives_the_same_poses_and_contact_callbacks_in_the_same_order()
    {
        var first = Tumble();
        Restart();
        Assert.Equal(first, Tumble());
    }

    static List<Vector3> Tumble()
    {
        Physics.Parallel = true;
        Ground();
        var dice = new Dice(1);
        var crates = new List<Body>();
        // Columns of five, eight to a row. The gap between crates is 0.1 m and the shift 0.04
        // each, so none overlap at the start.
        for (var i = 0; i < 300; i++)
        {
            crates.Add(Crate(new Vector3(i / 5 % 8, i % 5 + 0.6f, i / 40) * 1.1f + dice.Direction() * 0.04f));
            // All share the dice that also placed them, so its state is part of what has to
            // repeat.
            crates[i].GameObject.Add<Jumpy>(jumpy => jumpy.Dice = dice);
        }
        Seconds(1.5);
        return crates.ConvertAll(static crate => crate.Position);
    }

    sealed class Jumpy : Component
    {
        public Dice Dice = null!;

        /// <summary>
        /// Each contact draws the next direction, so two callbacks that swap places give other
        /// pushes and other poses.
        /// </summary>
        protected override void OnContactBegan(Contact contact) => Get<Body>()!.Push(Dice.Direction(), PushKind.Velocity);
    }
}
