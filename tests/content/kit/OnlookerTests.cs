/*
 * Seats one bear, sets the first actor's state by hand and compares the height of the bear's head
 * with its calm height. Of two players one death leaves a winner, which is what sets off the hop.
 */
using KZ.Content;
using Voriz;

namespace Tests.content.kit;

public class OnlookerTests : KitTest
{
    [Fact]
    public void Onlookers_duck_at_a_knock_out_and_hop_for_the_winner()
    {
        Audience audience = null!;
        Play(stage =>
        {
            Plain(stage);
            audience = Onlookers.Seat([new Seat(new(0, 0, 15))], Animal.Bear);
        });
        var head = audience.Members[0].Head;
        Seconds(3);
        var calm = head.Position.Y;

        Actor.CachedActors[0].actorState = Actor.ActorState.Unconscious;
        Assert.True(HeightsOver(1).Min() < calm - 0.3f, "nobody ducked");
        Assert.True(HeightsOver(3).Max() < calm + 0.1f, "a knock-out was cheered");

        Actor.CachedActors[0].actorState = Actor.ActorState.Dead;
        Assert.True(HeightsOver(6).Max() > calm + 0.5f, "nobody cheered");

        // Evaluated lazily: time passes only while Min or Max reads the 25 samples per second.
        IEnumerable<float> HeightsOver(int seconds) => Enumerable.Range(0, seconds * 25).Select(_ =>
        {
            Seconds(0.04f);
            return head.Position.Y;
        });
    }
}
