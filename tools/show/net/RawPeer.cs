using System.Net;
using System.Net.Sockets;
using Wire;

namespace KZ.Show;

/// <summary>
/// The other end of a connection over loopback, in this process and without a game behind it: it sends whatever it is told to.
/// </summary>
public sealed class RawPeer : IDisposable
{
    readonly Transport transport;
    readonly Dictionary<short, byte[]> last = [];
    TransportLink? link;

    RawPeer(bool server) => transport = new Transport
    {
        HasRoom = server ? static _ => true : null,
        Connected = made =>
        {
            link = made;
            if (server) made.Welcome(1);
        },
        Disconnected = (_, _) => Ended = true,
        Received = (_, bytes, start, count, _) => Receive(bytes.AsSpan(start, count)),
    };

    public bool Connected => link is not null;
    public bool Ended { get; private set; }

    /// <summary>On a client: the id that the server has given the connection.</summary>
    public int Id => link!.Id;

    public long ReceivedBytes { get; set; }

    /// <summary>How many messages of each type have arrived.</summary>
    public Dictionary<short, int> Received { get; } = [];

    /// <param name="address">A loopback address: each in 127.0.0.0/8 stands for another machine.</param>
    public static RawPeer Client(int port, string address = "127.0.0.1")
    {
        var peer = new RawPeer(server: false);
        peer.transport.Connect(new IPEndPoint(IPAddress.Loopback, port), IPAddress.Parse(address));
        return peer;
    }

    public static RawPeer Server(int port)
    {
        var peer = new RawPeer(server: true);
        return peer.transport.Listen(IPAddress.Loopback, port) ? peer : throw new InvalidOperationException($"The port {port} is taken.");
    }

    /// <summary>A free port below those that the system hands out, or a client might take it between two sessions.</summary>
    public static int FreePort()
    {
        while (true)
        {
            var port = System.Random.Shared.Next(20_000, 32_000);
            try
            {
                using var probe = new UdpClient(new IPEndPoint(IPAddress.Any, port));
                return port;
            }
            catch (SocketException)
            {
            }
        }
    }

    /// <summary>A message with its length and code before it.</summary>
    public static byte[] Message(short type, Action<NetworkWriter>? write = null)
    {
        var writer = new NetworkWriter();
        writer.StartMessage(type);
        write?.Invoke(writer);
        writer.FinishMessage();
        return writer.ToArray();
    }

    /// <summary>A packet that is full of one message.</summary>
    public static byte[] PacketOf(byte[] message) =>
        [.. Enumerable.Repeat(message, NetworkServer.maxPacketSize / message.Length).SelectMany(static bytes => bytes)];

    /// <summary>Sends a packet on the reliable channel; false when too many wait already.</summary>
    public bool Send(byte[] packet) => Send(packet, Transport.ReliableChannel);

    /// <summary>Sends packets on the state channel, which has no flow control.</summary>
    public void Flood(byte[] packet, int times)
    {
        for (var i = 0; i < times; i++) Send(packet, Transport.StateChannel);
    }

    /// <summary>Handles what has arrived. A client that is never polled never greets.</summary>
    public void Poll() => transport.Poll();

    /// <summary>The newest message that has arrived under one of the game's codes.</summary>
    public T Last<T>(short code) where T : MessageBase, new() => new NetworkMessage { reader = new NetworkReader(last[code]) }.ReadMessage<T>();

    public void Dispose() => transport.Close();

    bool Send(byte[] packet, int channel)
    {
        var sent = link!.Send(packet, packet.Length, channel);
        transport.Push();
        return sent;
    }

    void Receive(ReadOnlySpan<byte> packet)
    {
        ReceivedBytes += packet.Length;
        for (; packet.Length > 0; packet = packet[(NetworkMessage.HeaderSize + BitConverter.ToUInt16(packet))..])
        {
            var type = BitConverter.ToInt16(packet[2..]);
            Received[type] = Received.GetValueOrDefault(type) + 1;
            if (type > MsgType.Scene) last[type] = packet.Slice(NetworkMessage.HeaderSize, BitConverter.ToUInt16(packet)).ToArray();
        }
    }
}
