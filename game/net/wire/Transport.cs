using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;

namespace Wire;

/// <summary>The datagram sockets under remote connections. The library's own threads keep them alive while the game loads.</summary>
sealed class Transport : ILiteNetEventListener, INetLogger
{
    /// <summary>Everything arrives, in order.</summary>
    public const int ReliableChannel = 0;

    /// <summary>Late packets are dropped, lost ones not sent again.</summary>
    public const int StateChannel = 1;

    public const int ChannelCount = 2;

    const string Key = "KerfuffleZoo";

    readonly LiteNetManager sockets;

    static ReadOnlySpan<byte> Greeting => [1];

    bool IsServer => Room is not null;

    public Transport()
    {
        // One line on the console for each stray datagram would be a way to stop us.
        NetDebug.Logger = this;
        sockets = new LiteNetManager(this)
        {
            MtuOverride = 1136,
            MaxFragmentsCount = 1,
            PingInterval = 500,
            DisconnectTimeout = 4000,
            ReconnectDelay = 500,
            MaxConnectAttempts = 4,
            IPv6Enabled = false,
            AutoRecycle = true,
        };
    }

    /// <summary>How many strangers with the right key may come in; a client lets in nobody.</summary>
    public Func<int>? Room { get; init; }

    public Action<TransportLink>? Connected { get; init; }
    public Action<TransportLink>? Disconnected { get; init; }
    public Action<TransportLink, byte[], int, int, int>? Received { get; init; }

    /// <summary>Opens the socket; false when the address or port cannot be had.</summary>
    public bool Listen(IPAddress address, int port) => sockets.Start(address, IPAddress.IPv6Any, port);

    /// <summary>Begins to connect; <see cref="Connected"/> or <see cref="Disconnected"/> tells how it went.</summary>
    public bool Connect(IPEndPoint server) => sockets.Start() && sockets.Connect(server, Key) is not null;

    /// <summary>Raises what has come since the last call.</summary>
    public void Poll() => sockets.PollEvents();

    /// <summary>Sends what has gathered now, not at the library's next turn.</summary>
    public void Push() => sockets.TriggerUpdate();

    /// <summary>Tells the others and closes the socket.</summary>
    public void Close() => sockets.Stop(true);

    void ILiteNetEventListener.OnConnectionRequest(LiteConnectionRequest request)
    {
        if (Room is { } room && sockets.ConnectedPeersCount < room()) request.AcceptIfKey(Key);
        else request.RejectForce();
    }

    // The library loses or doubles a packet now and then when both sides begin to send at once. So the one who has connected
    // speaks first, and is answered with the number of its connection; only then it counts on both sides.
    void ILiteNetEventListener.OnPeerConnected(LiteNetPeer peer)
    {
        if (!IsServer) peer.Send(Greeting, DeliveryMethod.ReliableOrdered);
    }

    void Greet(LiteNetPeer peer, NetPacketReader reader)
    {
        var id = 0;
        if (!IsServer && !reader.TryGetInt(out id)) return;
        var link = new TransportLink(peer, id);
        peer.Tag = link;
        Connected?.Invoke(link);
    }

    void ILiteNetEventListener.OnPeerDisconnected(LiteNetPeer peer, DisconnectInfo info) =>
        Disconnected?.Invoke(peer.Tag as TransportLink ?? new TransportLink(peer, 0));

    void ILiteNetEventListener.OnNetworkReceive(LiteNetPeer peer, NetPacketReader reader, DeliveryMethod method)
    {
        var reliable = method == DeliveryMethod.ReliableOrdered;
        if (peer.Tag is not TransportLink link)
        {
            if (reliable) Greet(peer, reader);
        }
        else if (reliable)
        {
            Received?.Invoke(link, reader.RawData, reader.Position, reader.AvailableBytes, ReliableChannel);
        }
        else if (reader.TryGetUShort(out var number) && link.IsNews(number))
        {
            Received?.Invoke(link, reader.RawData, reader.Position, reader.AvailableBytes, StateChannel);
        }
    }

    void ILiteNetEventListener.OnNetworkError(IPEndPoint endPoint, SocketError error) { }
    void ILiteNetEventListener.OnNetworkReceiveUnconnected(IPEndPoint from, NetPacketReader reader, UnconnectedMessageType type) { }
    void ILiteNetEventListener.OnNetworkLatencyUpdate(LiteNetPeer peer, int latency) { }

    void INetLogger.WriteNet(NetLogLevel level, string text, params object[] args) { }
}

/// <summary>One remote end as the transport knows it.</summary>
sealed class TransportLink(LiteNetPeer peer, int id)
{
    /// <summary>The library never refuses a packet: what waits behind its window of 64 is held back here.</summary>
    const int LongestQueue = 64;

    ushort sent, newest;

    /// <summary>The connection that the role above has made of it.</summary>
    public RemoteConnection? Connection { get; set; }

    /// <summary>On a client: the number that the server has given the connection.</summary>
    public int Id => id;

    public string Address => peer.Address.ToString();

    /// <summary>The round trip in milliseconds.</summary>
    public int RoundTrip => peer.RoundTripTime;

    /// <summary>False when the transport has enough to do: keep the packet and come again.</summary>
    public bool Send(byte[] bytes, int count, int channel)
    {
        if (peer.ConnectionState != ConnectionState.Connected) return true;
        if (channel == Transport.StateChannel)
        {
            // Numbered here: the library's own sequence loses a buffer with every turn.
            var state = peer.CreatePacketFromPool(DeliveryMethod.Unreliable);
            BinaryPrimitives.WriteUInt16LittleEndian(state.Data.AsSpan(state.UserDataOffset), ++sent);
            Fill(state, 2);
            peer.SendPooledPacket(state, 2 + count);
            return true;
        }
        if (peer.GetPacketsCountInReliableQueue(true) >= LongestQueue) return false;
        var packet = peer.CreatePacketFromPool(DeliveryMethod.ReliableOrdered);
        Fill(packet, 0);
        peer.SendPooledPacket(packet, count);
        return true;

        void Fill(PooledPacket into, int at) => bytes.AsSpan(0, count).CopyTo(into.Data.AsSpan(into.UserDataOffset + at));
    }

    /// <summary>Answers a client's greeting with the number of its connection, before anything else is sent.</summary>
    public void Welcome(int number) => Send(BitConverter.GetBytes(number), sizeof(int), Transport.ReliableChannel);

    /// <summary>Whether a state packet is newer than all before; the numbers begin anew after 65,535.</summary>
    public bool IsNews(ushort number)
    {
        if ((short)(number - newest) <= 0) return false;
        newest = number;
        return true;
    }

    public void Close() => peer.Disconnect();
}
