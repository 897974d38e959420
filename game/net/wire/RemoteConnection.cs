namespace Wire;

/// <summary>A connection over the transport. Its peer is not trusted: it is dropped when it overdraws its budget.</summary>
sealed class RemoteConnection : NetworkConnection
{
    /// <summary>
    /// The limit of queued packets. A client that joins gets more than 100 KB in one frame, and a machine with eight players goes on
    /// sending while its server is silent.
    /// </summary>
    const int MostWaiting = 256;

    readonly ChannelBuffer[] channels;
    readonly MessageBudget budget;

    public RemoteConnection(int id, TransportLink link, HandlerTable handlers, MessageBudget budget, double maxDelay)
        : base(id, link.Address, handlers)
    {
        Link = link;
        this.budget = budget;
        channels =
        [
            new ChannelBuffer(link.Send, Transport.ReliableChannel, MostWaiting, maxDelay),
            new ChannelBuffer(link.Send, Transport.StateChannel, MostWaiting, maxDelay),
        ];
    }

    public TransportLink Link { get; }

    public override int hostId => Link.HostId;

    public override bool IsOpen => !Closed && !channels[Transport.ReliableChannel].Broken;

    public override bool SetChannelOption(int channelId, ChannelOption option, int value) =>
        channelId is >= 0 and < Transport.ChannelCount && channels[channelId].SetOption(option, value);

    /// <summary>Sends the packets that are due, or ends a connection whose queue has overflowed.</summary>
    public void Flush()
    {
        if (!IsOpen) Drop(NetworkError.NoResources);
        else foreach (var channel in channels) channel.Flush();
    }

    internal override bool SendBytes(ReadOnlySpan<byte> message, int channel) => !Closed && channels[channel].Send(message);

    internal override void Drop(NetworkError error)
    {
        if (Closed) return;
        lastError = error;
        Disconnect();
    }

    internal override bool Spend(int cost)
    {
        if (!budget.Spend(cost)) Drop(NetworkError.LimitExceeded);
        return !Closed;
    }

    private protected override bool Admit(short type, int bytes) => Spend(budget.CostOf(type, bytes));

    private protected override void Close() => Link.Close();
}
