using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace KZ.Online;

/// <summary>One connection of a room, with a thread that reads and one that writes: the other side can hold up neither the game nor the others.</summary>
sealed class Conexion(Socket tcp, Action<RoomEvent> tell)
{
    const int MostUnhandledFrames = 32, MostUnhandledBytes = 2 << 20, FirstBuffer = 4096, LongestWrite = 16_384;

    public readonly IPAddress Address = ((IPEndPoint)tcp.RemoteEndPoint!).Address;

    /// <summary>The main thread's own notes, in the game's time: when it last heard of the other side, and when it gives up on it.</summary>
    public double LastHeard, Deadline = double.PositiveInfinity;

    /// <summary>The number that the host has given it with its admission; 0 without, and on a joiner.</summary>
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

    /// <summary>Sends a state, given in pieces, in place of an earlier one that still waits.</summary>
    public void SendNewest(params byte[][] pieces)
    {
        lock (bloqueo)
        {
            newest = pieces;
            Monitor.PulseAll(bloqueo);
        }
    }

    /// <summary>The main thread has taken a frame, which makes room for the next.</summary>
    public void Handled(int payloadLength)
    {
        lock (bloqueo)
        {
            unhandledFrames--;
            unhandledBytes -= payloadLength;
            Monitor.PulseAll(bloqueo);
        }
    }

    /// <summary>For how long the other side has taken nothing of what waits for it. Ask in every frame.</summary>
    public double StuckFor(double now)
    {
        var done = Interlocked.Read(ref writes);
        if (!writing || done != writesSeen || double.IsNaN(movingAt)) (writesSeen, movingAt) = (done, now);
        return now - movingAt;
    }

    /// <summary>Closes it and tells nobody; false when it was closed before.</summary>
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
            // However it has ended, it is lost.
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

            // Memory goes to bytes that have come, not to those that are announced.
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
            // The other side's last words may still lie unread: the reader gets to them, and then to the end.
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
