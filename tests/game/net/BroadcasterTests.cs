/*
 * Checks that an announcement sent over UDP on the loopback address is heard, how long sender and
 * listener live, and how an address is built from untidy pieces.
 */
using System.Net;
using System.Net.Sockets;
using Skein.Utils;

namespace Tests.game.net;

public sealed class BroadcasterTests : EngineTest
{
    [Fact]
    public void An_announcement_is_heard_with_its_sender_and_the_port_is_free_when_both_times_are_up()
    {
        var own = new IPEndPoint(IPAddress.Loopback, 0);
        // Port 0 lets the system pick a free port; the probe is closed again before the
        // broadcaster takes that port.
        using (var probe = new UdpClient(own)) own = (IPEndPoint)probe.Client.LocalEndPoint!;
        var broadcaster = new GameObject("Broadcaster").Add<UDPBroadcaster>(one => (one.udpPort, one.LoopbackOnly) = (own.Port, true));
        var heard = "";
        broadcaster.StartSearchingForMessages((text, sender) => heard = $"{text} from {sender}", indefinitely: false, timeToSearch: 8);
        broadcaster.StartBroadcasting(indefinitely: false, timeToSearch: 5);
        // Frames of a microsecond let real time pass for the socket while the 5 and 8 seconds of
        // game time hardly run.
        SpinWait.SpinUntil(() =>
        {
            Frames(1, 1e-6);
            return heard != "";
        }, TimeSpan.FromSeconds(10));
        Assert.Equal("ActiveServer from 127.0.0.1", heard);

        // After 6 seconds only the search is left, and it still holds the port; 2.1 more go past
        // its 8, and binding works.
        Seconds(6);
        Assert.Equal((false, true), (broadcaster.IsBroadcasting, broadcaster.IsSearching));
        Assert.Throws<SocketException>(() => new UdpClient(own));
        Seconds(2.1);
        using var next = new UdpClient(own);
    }

    [Fact]
    public void An_address_is_put_together_without_stray_slashes_and_with_one_question_mark()
    {
        var uri = URIUtils.IPToURI(" 10.0.0.7:80/ ");
        URIUtils.AppendPath(ref uri, "/games/ ");
        URIUtils.AppendQuery(ref uri, " mode", "melee/");
        URIUtils.AppendQuery(ref uri, "players", "4");
        Assert.Equal("http://10.0.0.7:80/games?mode=melee&players=4", uri);
    }
}
