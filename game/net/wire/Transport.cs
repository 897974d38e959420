using System.Net;
using System.Net.Sockets;
using LiteNetLib;

namespace Wire;

/// <summary>The UDP sockets under remote connections. The library's own threads keep the connections alive while the game loads.</summary>
sealed class Transport : ILiteNetEventListener, INetLogger
{
    /// <summary>Reliable and ordered.</summary>
    public const int ReliableChannel = 0;

    /// <summary>Unreliable and sequenced: late packets are dropped, lost ones not resent.</summary>
    public const int StateChannel = 1;

    public const int ChannelCount = 2;

    const string Key = "KerfuffleZoo";

    /// <summary>The milliseconds between two connection requests of a client.</summary>
    const int RequestInterval = 500;

    /// <summary>
    /// The round trips after which an unacknowledged packet is sent again. A lost one holds back all that follow: with the library's own
    /// 2.1, news of a death comes up to two seconds late over a bad line.
    /// </summary>
    const float RoundTripsPerResend = 1.25f;

    /// <summary>The limit of peers that have connected but not greeted yet.</summary>
    const int MostSilent = 64;

    readonly LiteNetManager sockets;
    readonly List<(LiteNetPeer Peer, long Since)> silent = [];
    readonly int greetingTimeout;
    readonly int? resendByGameClock;
    (double Game, long Wall) paced;

    static ReadOnlySpan<byte> Greeting => [1];

#pragma warning disable RS0030 // Handshakes time out by the wall clock, however fast the game runs.
    static long Milliseconds => Environment.TickCount64;
#pragma warning restore RS0030

    bool IsServer => HasRoom is not null;

    public Transport(ConnectionConfig? config = null)
    {
        config ??= new ConnectionConfig();
        (greetingTimeout, resendByGameClock) = (config.ConnectTimeout, config.ResendByGameClock);
        // The library's default logger writes a console line for each stray datagram, which would invite a denial of service.
        NetDebug.Logger = this;
        sockets = new LiteNetManager(this)
        {
            MtuOverride = 1136,
            MaxFragmentsCount = 1,
            PingInterval = config.PingTimeout,
            DisconnectTimeout = config.DisconnectTimeout,
            ReconnectDelay = RequestInterval,
            MaxConnectAttempts = Math.Max(config.ConnectTimeout / RequestInterval, 1),
            IPv6Enabled = false,
            AutoRecycle = true,
        };
    }

    /// <summary>On a server: whether it accepts another peer from an address. Null on a client.</summary>
    public Func<string, bool>? HasRoom { get; init; }

    public Action<TransportLink>? Connected { get; init; }
    public Action<TransportLink, NetworkError>? Disconnected { get; init; }
    public Action<TransportLink, byte[], int, int, int>? Received { get; init; }

    /// <summary>Opens the socket; false when the address or port cannot be had.</summary>
    public bool Listen(IPAddress address, int port) => sockets.Start(address, IPAddress.IPv6Any, port);

    /// <summary>Begins to connect; <see cref="Connected"/> or <see cref="Disconnected"/> follows.</summary>
    /// <param name="own">The local address to connect from; null for the system's choice.</param>
    public bool Connect(IPEndPoint server, IPAddress? own = null) => sockets.Start(own ?? IPAddress.Any, IPAddress.IPv6Any, 0) && sockets.Connect(server, Key) is not null;

    /// <summary>Raises the events since the last call, and drops peers that never greet.</summary>
    public void Poll()
    {
        sockets.PollEvents();
        while (silent.Count > 0 && Milliseconds - silent[0].Since >= greetingTimeout) DropOldestSilent();
    }

    /// <summary>Sends the gathered packets now, not at the library's next update.</summary>
    public void Push()
    {
        if (resendByGameClock is { } delay) PaceResends(delay);
        sockets.TriggerUpdate();
    }

    /// <summary>Disconnects all peers and closes the socket.</summary>
    public void Close() => sockets.Stop(true);

    void ILiteNetEventListener.OnConnectionRequest(LiteConnectionRequest request)
    {
        if (HasRoom is null || !HasRoom(request.RemoteEndPoint.Address.ToString())) request.RejectForce();
        else if (request.AcceptIfKey(Key) is { } peer) silent.Add((peer, Milliseconds));
        if (silent.Count > MostSilent) DropOldestSilent();
    }

    // The library knows only the wall clock, so the delay is converted to it at the game's present speed.
    void PaceResends(int delay)
    {
        var (game, wall) = (Clock.RealNow - paced.Game, Milliseconds - paced.Wall);
        if (wall < 100) return;
        paced = (Clock.RealNow, Milliseconds);
        foreach (var peer in sockets)
            (peer.ResendRttMultiplier, peer.ResendFixedDelay) = (0, (float)Math.Clamp(delay * wall / Math.Max(game * 1000, 1), 10, 1000));
    }

    void DropOldestSilent()
    {
        silent[0].Peer.Disconnect();
        silent.RemoveAt(0);
    }

    // The library now and then loses or doubles a packet when both sides begin to send at once. Hence a handshake on top of its own: the
    // client greets, the server answers with the connection's number, and only then the connection counts on both sides.
    void ILiteNetEventListener.OnPeerConnected(LiteNetPeer peer)
    {
        peer.ResendRttMultiplier = RoundTripsPerResend;
        if (!IsServer) peer.Send(Greeting, DeliveryMethod.ReliableOrdered);
    }

    void Greet(LiteNetPeer peer, NetPacketReader reader)
    {
        var id = 0;
        if (!IsServer && !reader.TryGetInt(out id)) return;
        // A peer takes up a place only when it greets, so that silent ones keep nobody out.
        if (HasRoom is not null && (silent.RemoveAll(entry => entry.Peer == peer) == 0 || !HasRoom(peer.Address.ToString())))
        {
            peer.Disconnect();
            return;
        }
        var link = new TransportLink(peer, id, sockets.LocalPort);
        peer.Tag = link;
        Connected?.Invoke(link);
    }

    void ILiteNetEventListener.OnPeerDisconnected(LiteNetPeer peer, DisconnectInfo info)
    {
        var link = peer.Tag as TransportLink;
        var error = link is null ? NetworkError.ConnectionFailed
            : info.Reason is DisconnectReason.DisconnectPeerCalled or DisconnectReason.RemoteConnectionClose ? NetworkError.Ok
            : NetworkError.Timeout;
        Disconnected?.Invoke(link ?? new TransportLink(peer, 0, sockets.LocalPort), error);
    }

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
        else if (reader.TryGetUShort(out var number) && link.IsNewest(number))
        {
            Received?.Invoke(link, reader.RawData, reader.Position, reader.AvailableBytes, StateChannel);
        }
    }

    void ILiteNetEventListener.OnNetworkError(IPEndPoint endPoint, SocketError error) { }
    void ILiteNetEventListener.OnNetworkReceiveUnconnected(IPEndPoint from, NetPacketReader reader, UnconnectedMessageType type) { }
    void ILiteNetEventListener.OnNetworkLatencyUpdate(LiteNetPeer peer, int latency) { }

    void INetLogger.WriteNet(NetLogLevel level, string text, params object[] args) { }
}
