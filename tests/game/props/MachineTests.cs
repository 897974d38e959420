/*
 * Checks props that push, carry or harm bodies: a moving deck with a rider, an arrow in flight,
 * and fire that spreads over a bruiser. Deck builds a kinematic platform whose Driven component
 * moves it every step at a speed the test may change at any time. Riders are judged by their
 * position relative to the deck or to the place where they stood.
 */
using Tests.game.character;

namespace Tests.game.props;

/// <summary>Props that move bodies.</summary>
public sealed class MachineTests : BruiserTest
{
    sealed class Driven : Component
    {
        public float Speed;

        /// <summary>
        /// The distance is per fixed step, so the deck's speed does not depend on the frame rate.
        /// MoveTo goes through the body, unlike the teleport in a later test, which sets the
        /// transform.
        /// </summary>
        protected override void OnStep() => Get<Body>()!.MoveTo(Transform.Position + new Vector3(Speed * Clock.Step, 0, 0));
    }

    static Driven Deck()
    {
        var deck = Block(new(0, 1, 0), new(12, 0.4f, 12));
        deck.Add<Body>(static body => body.Kinematic = true);
        var record = deck.Get<InteractableObject>()!.interactableObjectData;
        (record.movingPlatform, record.targetForActors) = (true, false);
        return deck.Add<Driven>();
    }

    [Theory]
    [InlineData(30, 2)]
    [InlineData(144, 2)]
    [InlineData(60, 6)]
    public void A_rider_keeps_its_place_on_a_moving_deck_at_any_frame_rate(int rate, float speed)
    {
        var deck = Deck();
        var rider = Bruiser(new(0, 1.3f, 0), settles: 1.5);
        // The deck gains 0.04 a step, about 50 steps to reach a speed of 2 and 150 to reach 6. The
        // rider's place is noted a second later, so slipping during the start does not count.
        for (; deck.Speed < speed; Steps(1)) deck.Speed += 0.04f;
        Seconds(1);
        var place = rider.bodyHandeler.Hips.Position - deck.Transform.Position;
        // At any rate this is 8 seconds, for example 240 frames of 1/30 second. At speed 6 the
        // deck travels 48 units, of which the rider may lose 0.2.
        Frames(8 * rate, 1.0 / rate);
        var slid = (rider.bodyHandeler.Hips.Position - deck.Transform.Position - place).X;
        Assert.InRange(slid, -0.2f, 0.2f);
    }

    [Fact]
    public void A_rider_is_not_flung_after_a_deck_that_is_put_elsewhere_or_destroyed()
    {
        var deck = Deck();
        var rider = Bruiser(new(0, 1.3f, 0), settles: 1.5);
        // A jump of 200 units in one step must not be taken for motion that carries the rider
        // along.
        deck.Transform.Position = new(200, 1, 0);
        Steps(5);
        deck.GameObject.Destroy();
        Seconds(2);
        Assert.InRange(Apart(rider.bodyHandeler.Hips.Position, default), 0, 1);
    }

    [Fact]
    public void An_arrow_turns_its_nose_into_the_fall_and_sticks_in_a_wall()
    {
        Block(new(8, 5, 0), new(1, 10, 10));
        var arrow = new GameObject("Arrow");
        // Turning by -90 degrees about Z points the shaft's up axis along +X, towards the wall.
        arrow.Transform.SetPose(new(0, 6, 0), Maths.FromEuler(0, 0, -90));
        arrow.Add<CapsuleCollider>(static shaft =>
        {
            shaft.Radius = 0.06f;
            shaft.Height = 1;
            shaft.Trigger = true;
        });
        arrow.Add<Body>(static body => body.Mass = 2);
        arrow.Add<Arrow>(static flight => flight.velocity = 14);
        Seconds(2);
        // The wall is 1 thick and centred at 8, so its near face is at 7.5. A negative Up.Y below
        // means that the nose has dipped.
        Assert.Equal(7.2f, arrow.Transform.Position.X, 0.4);
        Assert.InRange(arrow.Transform.Up.Y, -0.85f, -0.15f);
        Assert.InRange(arrow.Transform.Position.Y, 1, 6);
    }

    [Fact]
    public void A_bruiser_burns_when_two_of_its_parts_do()
    {
        var bruiser = Bruiser(settles: 0.1);
        var parts = bruiser.Get<FlamableActor>()!.flamables;
        parts[0].burning = true;
        Frames(2);
        Assert.False(bruiser.controlHandeler.burning);
        parts[4].burning = true;
        Frames(2);
        // The second burning part sets the whole bruiser alight, including parts the test never
        // touched.
        Assert.True(bruiser.controlHandeler.burning && parts.All(static part => part.burning));
    }
}
