namespace Tests.engine.physics;

/// <summary>The solver's ids and hashes differ in a second run as in a second process. `bench repeat` compares two real ones.</summary>
public sealed class RepeatTests : PhysicsTest
{
    [Theory]
    [InlineData(40, false)]
    [InlineData(300, true)]
    public void A_second_run_gives_the_same_poses_and_contact_callbacks_in_the_same_order(int crates, bool parallel)
    {
        var first = Tumble(crates, parallel);
        Restart();
        Assert.Equal(first, Tumble(crates, parallel));
    }

    static List<Vector3> Tumble(int count, bool parallel)
    {
        Physics.Parallel = parallel;
        Ground();
        var dice = new Dice(1);
        var crates = new List<Body>();
        for (var i = 0; i < count; i++)
        {
            crates.Add(Crate(new Vector3(i / 5 % 8, i % 5 + 0.6f, i / 40) * 1.1f + dice.Direction() * 0.04f));
            crates[i].GameObject.Add<Jumpy>(jumpy => jumpy.Dice = dice);
        }
        Seconds(1.5);
        return crates.ConvertAll(static crate => crate.Position);
    }

    sealed class Jumpy : Component
    {
        public Dice Dice = null!;

        protected override void OnContactBegan(Contact contact) => Get<Body>()!.Push(Dice.Direction(), PushKind.Velocity);
    }
}
