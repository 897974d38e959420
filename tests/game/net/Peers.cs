using System.Diagnostics;
using KZ.Show;

namespace Tests.game.net;

/// <summary>The raw peers of one test, on a free port.</summary>
sealed class Peers : IDisposable
{
    readonly List<RawPeer> all = [];

    public int Port { get; init; } = RawPeer.FreePort();

    /// <summary>A client that has connected to the server of this process.</summary>
    public RawPeer Join(string address = "127.0.0.1")
    {
        var peer = Add(RawPeer.Client(Port, address));
        Until(() => peer.Connected);
        return peer;
    }

    public RawPeer Serve() => Add(RawPeer.Server(Port));

    /// <summary>Short frames until something holds. Sockets live by the wall clock, so this waits for them.</summary>
    public void Until(Func<bool> holds)
    {
        var began = Stopwatch.GetTimestamp();
        while (!holds())
        {
            Assert.True(Stopwatch.GetElapsedTime(began).TotalSeconds < 20, "it never happened");
            Engine.Frame(0.004);
            Thread.Sleep(1);
            foreach (var peer in all) peer.Poll();
        }
    }

    /// <summary>Waits until a client has received all that the server has sent it on the reliable channel.</summary>
    public void Drain(RawPeer client)
    {
        const short Marker = 9000;
        var before = client.Received.GetValueOrDefault(Marker);
        Wire.NetworkServer.connections[client.Id]!.SendByChannel(Marker, new Wire.EmptyMessage(), 0);
        Until(() => client.Received.GetValueOrDefault(Marker) > before);
    }

    public void Dispose() => all.ForEach(static peer => peer.Dispose());

    RawPeer Add(RawPeer peer)
    {
        all.Add(peer);
        return peer;
    }
}
