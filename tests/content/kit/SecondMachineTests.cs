/*
 * Hosts the sampler with one guest from the start and another who joins after the event "early",
 * then compares places and events on all machines. The late guest must catch up on "early" but not
 * on the bell and the warning before it.
 */
using KZ.Show;
using Tests.game.session;

namespace Tests.content.kit;

public sealed class SecondMachineTests : SessionTest
{
    [Fact]
    public void Each_machine_has_an_event_once_and_a_late_joiner_catches_up_on_what_lasts()
    {
        List<string> here = [];
        Sampler.Register(here.Add);
        HostRoomOn(Sampler.Key, seconds: 60);
        var early = Join("-players", "2");
        Live(() => here.Contains("early") && Find.First<KZ.Game.Escalation.EscalationManager>()!.EscalationTimeRemaining < 11);

        var late = Join();
        Live(() => late.Places.Any());
        // Pairs places by their position in both lists, so the order must agree. What has fallen
        // below -5 is only counted.
        var both = JoinScene.Places().Zip(late.Places).Where(static pair => pair.First.Y > -5).ToList();
        Assert.True(both.Count > 15);
        Assert.All(both, static pair => Assert.True(Vector3.Distance(pair.First, pair.Second) < 0.3f, $"{pair}"));
        Assert.Equal(JoinScene.Places().Count(static at => at.Y < -5), late.Places.Count(static at => at.Y < -5));

        Live(() => Heard(early).Contains("late") && Heard(late).Contains("late"));
        Assert.Equal(["bell", "warned", "early", "late"], here);
        Assert.Equal(here, Heard(early));
        Assert.Equal(["early", "late"], Heard(late));
    }

    /// <summary>
    /// Cuts off the six characters of the prefix: "stage bell" becomes "bell".
    /// </summary>
    static IEnumerable<string> Heard(Guest guest) =>
        guest.Events.Where(static told => told.StartsWith("stage ")).Select(static told => told[6..]);
}
