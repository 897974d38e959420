namespace Wire;

/// <summary>Hands a packet to the transport; false when it is congested.</summary>
delegate bool PacketSender(byte[] bytes, int count, int channel);

/// <summary>Batches the messages of one channel into packets, fragments big ones, and queues what the transport refuses.</summary>
sealed class ChannelBuffer(PacketSender send, int channel, int maxPending, double maxDelay = 0.01)
{
    /// <summary>The most bytes of messages in a packet. The transport's headers take the rest of 1,136 bytes.</summary>
    public const int Capacity = 1036;

    const int LargestMessage = 65_535, FragmentHeader = 32, SmallestPacket = 64, MostPending = 4096;

    readonly NetworkWriter fragment = new();
    readonly Queue<Packet> pending = new();
    readonly Stack<Packet> spare = new();
    Packet filling = new();
    double lastFlush;
    int packetSize = Capacity;
    bool fragments = channel == Transport.ReliableChannel;

    /// <summary>Whether the queue has overflowed. A reliable message is lost then, so the connection is unusable.</summary>
    public bool Broken { get; private set; }

    bool Reliable => channel == Transport.ReliableChannel;

    /// <summary>Sets an option. An invalid value is logged and returns false.</summary>
    public bool SetOption(ChannelOption option, int value)
    {
        switch (option)
        {
            case ChannelOption.MaxPendingBuffers when Reliable && value is > 0 and <= MostPending:
                maxPending = value;
                return true;
            case ChannelOption.AllowFragmentation when Reliable || value == 0:
                fragments = value != 0;
                return true;
            case ChannelOption.MaxPacketSize when filling.Count == 0 && pending.Count == 0 && value is >= SmallestPacket and <= Capacity:
                packetSize = value;
                return true;
            default:
                return Refuse($"Cannot set {option} to {value} on channel:{channel}");
        }
    }

    public bool Send(ReadOnlySpan<byte> message)
    {
        if (message.Length == 0) return Refuse("ChannelBuffer:SendBytes cannot send zero bytes");
        if (message.Length >= LargestMessage)
            return Refuse($"ChannelBuffer:SendBytes cannot send packet larger than {LargestMessage} bytes");
        if (message.Length <= packetSize) return Append(message);
        if (fragments) return SendInFragments(message);
        return Refuse($"Failed to send big message of {message.Length} bytes. The maximum is {packetSize} bytes on channel:{channel}");
    }

    /// <summary>Sends the queued packets, and the one being filled once it has waited for the longest delay.</summary>
    public void Flush()
    {
        while (pending.TryPeek(out var packet))
        {
            if (!send(packet.Bytes, packet.Count, channel)) return;
            Free(pending.Dequeue());
        }
        if (filling.Count == 0 || Clock.RealNow - lastFlush < maxDelay) return;
        lastFlush = Clock.RealNow;
        if (send(filling.Bytes, filling.Count, channel)) filling.Count = 0;
    }

    bool SendInFragments(ReadOnlySpan<byte> message)
    {
        while (message.Length > 0)
        {
            var chunk = message[..Math.Min(message.Length, packetSize - FragmentHeader)];
            message = message[chunk.Length..];
            fragment.StartMessage(MsgType.Fragment);
            fragment.Write((byte)0);
            fragment.WriteBytesAndSize(chunk);
            fragment.FinishMessage();
            if (!Append(fragment.Written)) return false;
        }
        fragment.StartMessage(MsgType.Fragment);
        fragment.Write((byte)1);
        fragment.FinishMessage();
        return Append(fragment.Written);
    }

    bool Append(ReadOnlySpan<byte> message)
    {
        if (Broken) return false;
        if (filling.Count + message.Length > packetSize && !HandOver()) return false;
        message.CopyTo(filling.Bytes.AsSpan(filling.Count));
        filling.Count += message.Length;
        return true;
    }

    /// <summary>Makes room for the next message: the full packet goes to the transport, or to the end of the queue.</summary>
    bool HandOver()
    {
        if (pending.Count == 0 && send(filling.Bytes, filling.Count, channel))
        {
            filling.Count = 0;
            return true;
        }
        if (!Reliable)
        {
            filling.Count = 0;
            return Refuse($"ChannelBuffer SendBytes no space on unreliable channel {channel}");
        }
        if (pending.Count >= maxPending)
        {
            Broken = true;
            return Refuse($"ChannelBuffer buffer limit of {pending.Count} packets reached.");
        }
        pending.Enqueue(filling);
        filling = spare.TryPop(out var free) ? free : new Packet();
        return true;
    }

    void Free(Packet packet)
    {
        packet.Count = 0;
        spare.Push(packet);
    }

    static bool Refuse(string why)
    {
        WireLog.Error(why);
        return false;
    }

    sealed class Packet
    {
        public readonly byte[] Bytes = new byte[Capacity];
        public int Count;
    }
}
