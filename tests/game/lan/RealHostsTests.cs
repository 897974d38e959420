using KZ.Show;

namespace Tests.game.lan;

/// <summary>Whole processes on hosts of their own, by the wall clock, over a network that loses packets.</summary>
public sealed class RealHostsTests
{
    sealed class NetworkFactAttribute : FactAttribute
    {
        public NetworkFactAttribute() => Skip = MadeUpNetwork.Obstacle;
    }

    [NetworkFact]
    public void A_room_is_found_or_reached_by_address_played_and_returned_to_and_a_pulled_cable_frees_both_sides()
    {
        using var network = new MadeUpNetwork();
        var host = network.Add(deaf: false, "-members", "3");
        host.Await("ready");
        var (finder, deaf) = (network.Add(deaf: false), network.Add(deaf: true, "-ip", host.Address));
        host.Await("full", times: 2, seconds: 180);
        Assert.All([host, finder, deaf], static machine => Assert.Contains("winner 0 of 3", machine.Events));
        Assert.Contains(finder.Events, static told => told.StartsWith("row Host1's room"));
        Assert.DoesNotContain(deaf.Events, static told => told.StartsWith("row Host1"));

        network.PullCable(finder);
        var pulled = MadeUpNetwork.Now;
        Assert.InRange((host.Await("Host2 left the room") - pulled).TotalSeconds, 0, 16);
        Assert.InRange((finder.Await("Lost connection") - pulled).TotalSeconds, 0, 16);
        Assert.DoesNotContain([.. host.Events, .. finder.Events, .. deaf.Events], static told => told.StartsWith("Error"));
    }
}
