/*
 * Runs the TCP side of a room, for the host through Listen and for a guest through Connect. Either
 * starts a background thread that gets sockets and gives them to Adopt, which registers each
 * connection and starts it. Events from these threads meet in one concurrent queue, which the main
 * thread empties with TryTake. The list of open connections is shared between the threads and is
 * touched only under its own lock.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Wire;

namespace KZ.Online;

/// <summary>The sockets and threads of one stay in a room. Their events are lost when it ends.</summary>
sealed class RoomSockets : IDisposable
{
    public const int MostConnections = 64;

    const int ConnectMilliseconds = 6000, PauseAfterFailure = 200;

    readonly ConcurrentQueue<RoomEvent> _entrada = [];
    readonly List<Conexion> open = [];
    readonly CancellationTokenSource ended = new();
    Socket? _escucha;

    public int Waiting => _entrada.Count;

    /// <summary>Opens a room; throws <see cref="SocketException"/> when the port is not available.</summary>
    public static RoomSockets Listen(int port)
    {
        // Address reuse stays off, or two copies of the game would share the port without knowing.
        var listener = NewSocket();
        try
        {
            listener.Bind(new IPEndPoint(LanReach.ListenAddress, port));
            listener.Listen();
        }
        catch
        {
            // Without this, a failed bind would leave the socket's handle open, as no RoomSockets
            // exists yet to own it.
            listener.Dispose();
            throw;
        }
        var sockets = new RoomSockets { _escucha = listener };
        new Thread(() => sockets.Accept(listener)) { Name = "KZ Sala (escucha)", IsBackground = true }.Start();
        return sockets;
    }

    public static RoomSockets Connect(string host, int port)
    {
        var sockets = new RoomSockets();
        // The caller gets the object at once; a failure to connect arrives later as an Unreachable
        // event, not as an exception.
        new Thread(() => sockets.Reach(host, port)) { Name = "KZ Sala (conexion)", IsBackground = true }.Start();
        return sockets;
    }

    public bool TryTake(out RoomEvent next)
    {
        if (!_entrada.TryDequeue(out next)) return false;
        // Tells the connection how many payload bytes have left the queue.
        if (next.Kind == RoomEventKind.Frame) next.From!.Handled(next.Payload.Length);
        return true;
    }

    /// <summary>Closes a connection and frees its place.</summary>
    public void Drop(Conexion connection)
    {
        connection.Cerrar();
        lock (open) open.Remove(connection);
    }

    public void Dispose()
    {
        // Cancelled before the listener closes: the closing wakes the blocked Accept with an
        // exception, and its loop must then find the stay ended.
        ended.Cancel();
        _escucha?.Dispose();
        lock (open)
            foreach (var connection in open) connection.Cerrar();
    }

    static Socket NewSocket() => new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);

    void Accept(Socket listener)
    {
        while (!ended.IsCancellationRequested)
        {
            Socket? tcp = null;
            try
            {
                tcp = listener.Accept();
                Adopt(tcp, "KZ Sala (cliente)");
            }
            catch (Exception error) when (error is SocketException or IOException or ObjectDisposedException)
            {
                // If accepting itself failed, a pause keeps a lasting error from spinning the
                // loop, and the end of the stay cuts it short. Otherwise only the new socket
                // failed and is discarded.
                if (tcp is null) ended.Token.WaitHandle.WaitOne(PauseAfterFailure);
                else tcp.Dispose();
            }
        }
    }

    void Reach(string host, int port)
    {
        // One limit of six seconds covers the name lookup and the connection together, and Dispose
        // cancels both as well.
        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(ended.Token);
        timeout.CancelAfter(ConnectMilliseconds);
        Socket? tcp = null;
        try
        {
            // WaitAsync stops waiting at the limit even if the lookup itself does not react to the
            // token.
            var address = LanReach.Resolve(host, timeout.Token).WaitAsync(timeout.Token).GetAwaiter().GetResult()
                ?? throw new SocketException((int)SocketError.HostNotFound);
            (tcp = NewSocket()).ConnectAsync(address, port, timeout.Token).AsTask().GetAwaiter().GetResult();
            Adopt(tcp, "KZ Sala (anfitrion)");
        }
        catch (Exception error) when (error is SocketException or IOException or OperationCanceledException or ArgumentException)
        {
            tcp?.Dispose();
            _entrada.Enqueue(new(RoomEventKind.Unreachable, null, Reason: error is OperationCanceledException ? "sin respuesta" : error.Message));
        }
    }

    void Adopt(Socket tcp, string name)
    {
        tcp.NoDelay = true;
        var connection = new Conexion(tcp, _entrada.Enqueue);
        lock (open)
        {
            // With 64 connections open, one whose grupo is 0 may have to make way. If none is
            // chosen, the newcomer is closed below.
            if (open.Count >= MostConnections
                && Eviction.Choose(open.Where(static one => one.grupo == 0), static one => one.Address, connection.Address) is { } silent)
            {
                open.Remove(silent);
                if (silent.Cerrar()) _entrada.Enqueue(new RoomEvent(RoomEventKind.Lost, silent));
            }
            // Checked under the lock that Dispose also takes: a connection is either in the list
            // when Dispose closes them, or sees the cancellation here.
            if (ended.IsCancellationRequested || open.Count >= MostConnections)
            {
                connection.Cerrar();
                return;
            }
            open.Add(connection);
        }
        // Queued before Start, so that it precedes whatever the started connection enqueues.
        _entrada.Enqueue(new RoomEvent(RoomEventKind.Connected, connection));
        connection.Start(name);
    }
}
