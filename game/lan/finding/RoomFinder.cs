using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using static KZ.Online.KZDescubrimientoLan;

namespace KZ.Online;

/// <summary>Receives the announcements of rooms, on a thread of its own.</summary>
sealed class RoomFinder : IDisposable
{
    public const int MostRooms = 64;

    /// <summary>Limits the rooms of one address, so that one machine's announcements can't keep out all others.</summary>
    const int MostOfOneAddress = 4;

    const int LongestDatagram = 2048, PauseAfterFailure = 200;

    readonly Socket _escucha = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly ConcurrentDictionary<string, Sala> _salas = [];
    readonly CancellationTokenSource ended = new();
    double _ahoraHilo;

    /// <summary>Opens the port; throws <see cref="SocketException"/> when it is not available.</summary>
    /// <param name="own">The addresses of this machine. A room on it is received from each of them, but counts once.</param>
    public RoomFinder(IPEndPoint at, double version, HashSet<IPAddress> own, double now)
    {
        Now = now;
        try
        {
            _escucha.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
            _escucha.EnableBroadcast = true;
            _escucha.Bind(at);
        }
        catch
        {
            _escucha.Dispose();
            throw;
        }
        new Thread(() => Listen(version, own)) { Name = "KZ LAN (escucha)", IsBackground = true }.Start();
    }

    /// <summary>The game's time, which stamps the rooms.</summary>
    public double Now
    {
        get => Volatile.Read(ref _ahoraHilo);
        set => Volatile.Write(ref _ahoraHilo, value);
    }

    /// <summary>The rooms that are still announced. Silent ones are removed.</summary>
    public List<Sala> Rooms()
    {
        foreach (var entry in _salas)
            if (Now - entry.Value.vista > Caducidad) _salas.TryRemove(entry);
        return [.. _salas.Values];
    }

    public void Dispose()
    {
        ended.Cancel();
        _escucha.Dispose();
    }

    bool HasRoomFor(string address) => _salas.Count < MostRooms && _salas.Values.Count(room => room.ip == address) < MostOfOneAddress;

    void Listen(double version, HashSet<IPAddress> own)
    {
        var buffer = new byte[LongestDatagram];
        while (!ended.IsCancellationRequested)
        {
            try
            {
                EndPoint sender = new IPEndPoint(IPAddress.Any, 0);
                var length = _escucha.ReceiveFrom(buffer, ref sender);
                var address = ((IPEndPoint)sender).Address;
                if (own.Contains(address)) address = IPAddress.Loopback;
                if (Leer(buffer.AsSpan(0, length), address.ToString(), version) is not { } room) continue;
                if (_salas.ContainsKey(room.Key) || HasRoomFor(room.ip)) _salas[room.Key] = room with { vista = Now };
            }
            catch (SocketException error)
            {
                if (error.SocketErrorCode != SocketError.MessageSize) ended.Token.WaitHandle.WaitOne(PauseAfterFailure);
            }
            catch (ObjectDisposedException)
            {
                return;
            }
        }
    }
}
