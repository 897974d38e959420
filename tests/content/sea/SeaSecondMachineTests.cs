using KZ.Content;
using KZ.Show;
using Tests.game.props;
using Tests.game.session;
using Voriz;

namespace Tests.content.sea;

public sealed class SeaSecondMachineTests : SessionTest
{
    [Theory]
    [InlineData(Trawler.Key)]
    [InlineData(Buoy.Key)]
    public void Who_joins_late_sees_the_same_hull_and_ice_and_a_bruiser_in_the_sharks_mouth_and_the_bite_is_heard(string key)
    {
        var early = BeginRoomOn(key);

        Find.First<Trawler_Mechanics>().Live()?.sinkTimer = 0.55f;
        // The first floe has almost melted away, the second by a third.
        foreach (var (floe, size) in Find.All<BuoyStageMechanics>().Zip([0.02f, 0.7f]))
        {
            floe.BreakIce();
            floe.physicsIce!.Transform.LocalScale = new Vector3(size);
        }
        var shark = Find.First<SharkActor>()!;
        Actor.CachedActors[0].Put((shark.neck.Position + shark.neck.Transform.Forward * 3.5f) with { Y = -1 });
        shark.DelayedStart();
        (shark.sleepTime, shark.searchTime) = (0, 0);
        Live(() => shark.currentState == SharkActor.State.Carrying);

        // All stands still while the places are compared.
        shark.run = false;
        foreach (var body in Find.All<Body>()) body.Kinematic = true;
        foreach (var floe in Find.All<BuoyStageMechanics>()) floe.Enabled = false;
        Live(() => early.Lines.Contains(": bite"));
        AssertSeenByLateJoiner();
    }
}
