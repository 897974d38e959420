namespace Wire;

/// <summary>A connection over the transport.</summary>
sealed class RemoteConnection : NetworkConnection
{
    readonly ChannelBuffer[] channels;

    public RemoteConnection(int id, TransportLink link, HandlerTable handlers, int maxPending) : base(id, link.Address, handlers)
    {
        Link = link;
        channels = [new ChannelBuffer(link.Send, Transport.ReliableChannel, maxPending), new ChannelBuffer(link.Send, Transport.StateChannel, maxPending)];
    }

    public TransportLink Link { get; }

    /// <summary>Something is missing in what must arrive: the connection is of no use any more.</summary>
    public bool Broken => channels[Transport.ReliableChannel].Broken;

    public void Flush()
    {
        foreach (var channel in channels) channel.Flush();
    }

    internal override bool SendBytes(ReadOnlySpan<byte> message, int channel) => !Closed && channels[channel].Send(message);

    private protected override void Close() => Link.Close();
}
