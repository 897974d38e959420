namespace Wire;

/// <summary>The in-process connection between a host and its own client. Messages are serialised as for a remote peer.</summary>
sealed class LocalConnection : NetworkConnection
{
    public const string Address = "localhost";

    Inbox arrived = new(), reading = new();
    LocalConnection other = null!;

    LocalConnection(HandlerTable handlers) : base(0, Address, handlers) { }

    /// <summary>Makes both ends.</summary>
    public static (LocalConnection Server, LocalConnection Client) Pair(HandlerTable server, HandlerTable client)
    {
        var (a, b) = (new LocalConnection(server), new LocalConnection(client));
        (a.other, b.other) = (b, a);
        return (a, b);
    }

    /// <summary>Swaps the double buffers of both ends, so that messages sent by handlers wait for the next update.</summary>
    public void Collect()
    {
        (arrived, reading) = (reading, arrived);
        (other.arrived, other.reading) = (other.reading, other.arrived);
    }

    /// <summary>Handles the messages that were queued before the swap.</summary>
    public void Deliver()
    {
        foreach (var (start, count, channel) in reading.Messages)
        {
            if (Closed) break;
            ReceiveMessage(reading.Bytes, start, count, channel);
        }
        reading.Clear();
    }

    internal override bool SendBytes(ReadOnlySpan<byte> message, int channel)
    {
        if (Closed) return false;
        other.arrived.Add(message, channel);
        return true;
    }

    private protected override void Close()
    {
        arrived.Clear();
        other.Disconnect();
    }

    sealed class Inbox
    {
        public readonly List<(int Start, int Count, int Channel)> Messages = [];
        public byte[] Bytes = new byte[4096];
        int used;

        public void Add(ReadOnlySpan<byte> message, int channel)
        {
            if (used + message.Length > Bytes.Length) Array.Resize(ref Bytes, Math.Max(used + message.Length, 2 * Bytes.Length));
            message.CopyTo(Bytes.AsSpan(used));
            Messages.Add((used, message.Length, channel));
            used += message.Length;
        }

        public void Clear()
        {
            Messages.Clear();
            used = 0;
        }
    }
}
