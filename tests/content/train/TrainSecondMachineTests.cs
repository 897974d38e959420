/*
 * Hosts the train stage for a guest whose line loses packets, breaks a car off and lets the tag
 * wrap before a second guest joins. Both guests must then print the state that TrackWatch reports
 * on the host.
 */
using KZ.Content;
using KZ.Show;
using KZ.Stages.Train;
using Tests.game.props;
using Tests.game.session;
using Voriz;

namespace Tests.content.train;

public sealed class TrainSecondMachineTests : SessionTest
{
    [Fact]
    public void A_guest_on_a_poor_line_and_one_who_joins_late_see_the_same_pieces_and_cars_after_the_tag_has_wrapped()
    {
        var first = BeginRoomOn(CircusTrain.Key, options: ["-loss", "10"]);

        var (line, bodies) = (Find.First<TrackPool>()!, Find.All<Body>());
        var deck = bodies.Single(static body => body.Name == "Engine").Position with { Y = CircusTrain.DeckTop };
        foreach (var (i, actor) in Actor.CachedActors.Index()) actor.Put(deck + new Vector3(i % 2 - 0.6f, 0, -1.6f - i * 0.7f));
        (line._trackTag, line.nextTrack) = (254, TrackPool.Direction.Right);
        bodies.Single(static body => body.Name == "Tent car").Get<TrainCar>()!.TriggerBreak();
        Live(() => line._trackTag == 1);

        var late = Join();
        Live(() => late.Places.Any());
        var laid = line._trackTag;
        // A further piece has to be laid once the late guest is in, so that it must follow live
        // changes as well as what it got on joining.
        Live(() => line._trackTag != laid);
        var state = TrackWatch.State;
        Assert.EndsWith("with 2 cars", state);
        foreach (var guest in (Guest[])[first, late])
        {
            Live(() => guest.Lines.Any(told => told.EndsWith(state, StringComparison.Ordinal)));
            Assert.DoesNotContain(guest.Lines, static told => told.Contains("fault"));
        }
    }
}
