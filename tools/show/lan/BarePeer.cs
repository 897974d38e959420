using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using KZ.Online;

namespace KZ.Show;

/// <summary>The other end of a room's connection over loopback, without a game behind it: it says what it is told to, and reads when asked.</summary>
public sealed class BarePeer(Socket socket) : IDisposable
{
    readonly List<byte> unread = [];

    public Socket Socket => socket;

    /// <summary>The frames that <see cref="Read"/> has found.</summary>
    public List<(byte Type, byte[] Payload)> Frames { get; } = [];

    /// <summary>The other side has closed the connection, and all that it said has been read.</summary>
    public bool Ended { get; private set; }

    /// <param name="address">Each in 127.0.0.0/8 stands for another machine.</param>
    public static BarePeer Connect(int port, int receiveBuffer = 0, string address = "127.0.0.1")
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true, SendTimeout = 2000 };
        if (receiveBuffer > 0) socket.ReceiveBufferSize = receiveBuffer;
        socket.Bind(new IPEndPoint(IPAddress.Parse(address), 0));
        socket.Connect(IPAddress.Loopback, port);
        return new BarePeer(socket);
    }

    /// <summary>Makes this machine hear of a room.</summary>
    /// <param name="address">As in <see cref="Connect"/>.</param>
    public static void Announce(byte[] datagram, string address = "127.0.0.1")
    {
        using var sender = new UdpClient(new IPEndPoint(IPAddress.Parse(address), 0));
        sender.Send(datagram, new IPEndPoint(IPAddress.Loopback, LanReach.DiscoveryPort));
    }

    /// <summary>Says hello with this game's version, and names its bruisers.</summary>
    public BarePeer Enter(string name, params KZSalaRed.Bruta[] bruisers) =>
        Send(RoomProtocol.Hello(KZDescubrimientoLan.VersionRed, name), RoomProtocol.Bruisers(bruisers));

    /// <summary>Sends bytes; those for a side that has gone are lost.</summary>
    public BarePeer Send(params byte[][] pieces)
    {
        foreach (var piece in pieces) socket.Send(piece, SocketFlags.None, out _);
        return this;
    }

    public BarePeer Read()
    {
        var buffer = new byte[65_536];
        while (!Ended && socket.Poll(0, SelectMode.SelectRead))
        {
            var count = socket.Receive(buffer, SocketFlags.None, out _);
            Ended = count == 0;
            unread.AddRange(buffer.AsSpan(0, count));
        }
        while (unread.Count > 4 && 4 + BinaryPrimitives.ReadInt32LittleEndian([.. unread[..4]]) is var end && end <= unread.Count)
        {
            Frames.Add((unread[4], [.. unread[5..end]]));
            unread.RemoveRange(0, end);
        }
        return this;
    }

    /// <summary>The payload of the latest frame of a type, or null.</summary>
    public byte[]? Last(byte type) => Read().Frames.FindLast(frame => frame.Type == type).Payload;

    public void Dispose() => socket.Dispose();
}
