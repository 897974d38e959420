using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Wire;

/// <summary>A proxy between a client and its server that simulates latency and packet loss in both directions.</summary>
sealed class SimulatedLink
{
    const int Largest = 2048;

    readonly Socket front = Open(), back = Open();
    readonly PriorityQueue<(Socket From, EndPoint To, byte[] Bytes, long Latest), (long Due, long Number)> travelling = new();
    readonly Random chance = new(20);
    readonly EndPoint server;
    readonly long delay;
    readonly float loss;
    readonly bool byGameClock;
    readonly Thread thread;
    volatile bool closed;
    EndPoint? client;
    long sent, bytesFromServer;

    /// <param name="byGameClock">Measures latency by the game's clock, for a game that runs faster or slower than the wall clock.</param>
    public SimulatedLink(IPEndPoint server, int latencyMilliseconds, float lossPercentage, bool byGameClock = false)
    {
        this.server = server;
        this.byGameClock = byGameClock;
        delay = latencyMilliseconds * Stopwatch.Frequency / 1000;
        loss = lossPercentage / 100;
        thread = new Thread(Relay) { IsBackground = true, Name = "Simulated link" };
        thread.Start();
    }

    /// <summary>The address to which the client connects in place of the server's.</summary>
    public IPEndPoint Entrance => new(IPAddress.Loopback, ((IPEndPoint)front.LocalEndPoint!).Port);

    public long BytesFromServer => Interlocked.Read(ref bytesFromServer);

    long Now => byGameClock ? (long)(Clock.RealNow * Stopwatch.Frequency) : Stopwatch.GetTimestamp();

    public void Close()
    {
        closed = true;
        thread.Join();
        front.Dispose();
        back.Dispose();
    }

    void Relay()
    {
        var bytes = new byte[Largest];
        while (!closed)
        {
            var arrived = new List<Socket> { front, back };
            Socket.Select(arrived, null, null, 1000);
            foreach (var socket in arrived) Receive(socket, bytes);
            while (travelling.TryPeek(out var datagram, out var place) && (place.Due <= Now || datagram.Latest <= Stopwatch.GetTimestamp()))
            {
                travelling.Dequeue();
                Try(() => datagram.From.SendTo(datagram.Bytes, datagram.To));
            }
        }
    }

    void Receive(Socket socket, byte[] bytes)
    {
        EndPoint from = new IPEndPoint(IPAddress.Any, 0);
        var count = Try(() => socket.ReceiveFrom(bytes, ref from));
        if (count <= 0) return;
        if (socket == front) client = from;
        else Interlocked.Add(ref bytesFromServer, count);
        if (chance.NextSingle() < loss || client is null) return;
        var (through, to) = socket == front ? (back, server) : (front, client);
        // During a long frame the game's clock stands still, while the transport times out by the wall clock.
        var latest = Stopwatch.GetTimestamp() + delay + Stopwatch.Frequency / 4;
        travelling.Enqueue((through, to, bytes[..count], latest), (Now + delay, ++sent));
    }

    // The other side may have closed its socket already. The datagram is lost then, like any other.
    static int Try(Func<int> call)
    {
        try
        {
            return call();
        }
        catch (SocketException)
        {
            return 0;
        }
    }

    static Socket Open()
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        socket.Bind(new IPEndPoint(IPAddress.Any, 0));
        return socket;
    }
}
