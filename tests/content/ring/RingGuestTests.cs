/*
 * Kills a bruiser in a hosted ring and checks that the guest logs the same ring states as the
 * host, in the same order.
 */
using KZ.Content;
using KZ.Show;
using Tests.game.session;
using Voriz;

namespace Tests.content.ring;

public sealed class RingGuestTests : SessionTest
{
    [Fact]
    public void A_second_machine_sees_the_same_ropes_and_the_same_close_up()
    {
        RingTests.Hurry(40);
        HostRoomOn(Ring.Key);
        var guest = Join("-players", "3");
        Live(() => guest.Events.Contains("ring 12 ropes"));

        Actor.CachedActors[1].statusHandeler.TryKill(true);
        Steps(3);
        // Read now, because the close-up has given way to the ropes by the end.
        var closeUp = RingWatch.State;
        Assert.Contains("close-up", closeUp);
        Live(() => guest.Events.Contains("ring 8 ropes"));
        Assert.Equal(["ring 12 ropes", closeUp, "ring 12 ropes", RingWatch.State],
            guest.Events.Where(static told => told.StartsWith("ring ")));
    }
}
