using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace KZ.Online;

/// <summary>
/// A TCP connection of a room, with a thread for reading and one for writing, so that a slow peer can hold up neither the game nor the
/// others.
/// </summary>
sealed class Conexion(Socket tcp, Action<RoomEvent> tell)
{
    const int MostUnhandledFrames = 32, MostUnhandledBytes = 2 << 20, FirstBuffer = 4096, LongestWrite = 16_384;

    public readonly IPAddress Address = ((IPEndPoint)tcp.RemoteEndPoint!).Address;

    /// <summary>Notes of the main thread in game time: when it last received something, and when it gives the connection up.</summary>
    public double LastHeard, Deadline = double.PositiveInfinity;

    /// <summary>The group number that the host has assigned on admission; 0 before that, and on a joiner.</summary>
    public int grupo;

    public bool Expelled, Complained;

    readonly NetworkStream flujo = new(tcp);
    readonly object bloqueo = new();
    readonly Queue<byte[][]> orders = [];
    byte[][]? newest;
    volatile bool cerrada, writing;
    int unhandledFrames, unhandledBytes;
    long writes, writesSeen;
    double movingAt = double.NaN;

    public void Start(string name)
    {
        new Thread(() => Guarded(Read)) { Name = name, IsBackground = true }.Start();
        new Thread(() => Guarded(Write)) { Name = name + " envio", IsBackground = true }.Start();
    }

    /// <summary>Sends a frame that must arrive.</summary>
    public void Enviar(byte[] frame)
    {
        lock (bloqueo)
        {
            orders.Enqueue([frame]);
            Monitor.PulseAll(bloqueo);
        }
    }

    /// <summary>Sends a state, in several pieces. It replaces an earlier state that still waits to be sent.</summary>
    public void SendNewest(params byte[][] pieces)
    {
        lock (bloqueo)
        {
            newest = pieces;
            Monitor.PulseAll(bloqueo);
        }
    }

    /// <summary>Makes room for the next frame, because the main thread has taken one.</summary>
    public void Handled(int payloadLength)
    {
        lock (bloqueo)
        {
            unhandledFrames--;
            unhandledBytes -= payloadLength;
            Monitor.PulseAll(bloqueo);
        }
    }

    /// <summary>Seconds for which the other side has read nothing of what waits for it. It must be called in every frame.</summary>
    public double StuckFor(double now)
    {
        var done = Interlocked.Read(ref writes);
        if (!writing || done != writesSeen || double.IsNaN(movingAt)) (writesSeen, movingAt) = (done, now);
        return now - movingAt;
    }

    /// <summary>Closes the connection without an event; false when it was closed before.</summary>
    public bool Cerrar()
    {
        lock (bloqueo)
        {
            if (cerrada) return false;
            cerrada = true;
            Monitor.PulseAll(bloqueo);
        }
        tcp.Dispose();
        return true;
    }

    void Guarded(Action loop)
    {
        try
        {
            loop();
        }
        catch (Exception error) when (error is IOException or SocketException or ObjectDisposedException)
        {
            // The connection is lost, whatever the error was.
        }
        if (Cerrar()) tell(new RoomEvent(RoomEventKind.Lost, this));
    }

    void Read()
    {
        var head = new byte[sizeof(int)];
        while (AwaitRoom())
        {
            flujo.ReadExactly(head);
            var length = BinaryPrimitives.ReadInt32LittleEndian(head);
            if (length is < 1 or > RoomProtocol.LongestFrame) return;

            // The buffer grows with the received bytes, and never to an announced length at once.
            var frame = new byte[Math.Min(length, FirstBuffer)];
            flujo.ReadExactly(frame);
            while (frame.Length < length)
            {
                var filled = frame.Length;
                Array.Resize(ref frame, Math.Min(length, 2 * filled));
                flujo.ReadExactly(frame.AsSpan(filled));
            }
            lock (bloqueo) (unhandledFrames, unhandledBytes) = (unhandledFrames + 1, unhandledBytes + length - 1);
            tell(new RoomEvent(RoomEventKind.Frame, this, frame[0], frame.AsMemory(1)));
        }
    }

    bool AwaitRoom()
    {
        lock (bloqueo)
            while (!cerrada && (unhandledFrames >= MostUnhandledFrames || unhandledBytes >= MostUnhandledBytes)) Monitor.Wait(bloqueo);
        return !cerrada;
    }

    void Write()
    {
        try
        {
            while (AwaitPieces() is { } pieces)
                foreach (var piece in pieces)
                    for (var from = 0; from < piece.Length; from += LongestWrite)
                    {
                        flujo.Write(piece, from, Math.Min(LongestWrite, piece.Length - from));
                        Interlocked.Increment(ref writes);
                    }
        }
        catch (IOException)
        {
            // The other side's last messages may still be unread. The reader handles them, and then finds the end.
            while (AwaitPieces() is not null) { }
        }
    }

    byte[][]? AwaitPieces()
    {
        lock (bloqueo)
        {
            writing = false;
            while (!cerrada && orders.Count == 0 && newest is null) Monitor.Wait(bloqueo);
            if (cerrada) return null;
            writing = true;
            if (!orders.TryDequeue(out var pieces)) (pieces, newest) = (newest, null);
            return pieces;
        }
    }
}
