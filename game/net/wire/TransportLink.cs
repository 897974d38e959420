using System.Buffers.Binary;
using LiteNetLib;

namespace Wire;

/// <summary>The transport's handle on a remote peer.</summary>
sealed class TransportLink(LiteNetPeer peer, int id, int hostId)
{
    /// <summary>The limit of reliable packets that wait in the library behind its window of 64. It would never refuse one itself.</summary>
    const int LongestQueue = 64;

    ushort sent, newest;

    /// <summary>The connection that the server or client above has made for this peer.</summary>
    public RemoteConnection? Connection { get; set; }

    /// <summary>On a client: the number that the server has given the connection.</summary>
    public int Id => id;

    /// <summary>The port of the local socket.</summary>
    public int HostId => hostId;

    public string Address => peer.Address.ToString();

    /// <summary>The round trip in milliseconds.</summary>
    public int RoundTrip => peer.RoundTripTime;

    /// <summary>False when the transport is congested: keep the packet and try again.</summary>
    public bool Send(byte[] bytes, int count, int channel)
    {
        if (peer.ConnectionState != ConnectionState.Connected) return true;
        if (channel == Transport.StateChannel)
        {
            // Numbered here, because the library's own sequenced delivery loses a pooled buffer at every update.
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

    /// <summary>Whether a state packet is newer than all before; the sequence number wraps around after 65,535.</summary>
    public bool IsNewest(ushort number)
    {
        if ((short)(number - newest) <= 0) return false;
        newest = number;
        return true;
    }

    public void Close() => peer.Disconnect();
}
