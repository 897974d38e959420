namespace Wire;

/// <summary>The options of <see cref="NetworkConnection.SetChannelOption"/>.</summary>
public enum ChannelOption
{
    /// <summary>The limit of packets queued for the transport, 1 to 4,096.</summary>
    MaxPendingBuffers = 1,

    /// <summary>0 refuses messages that are larger than a packet. Only the reliable channel can fragment.</summary>
    AllowFragmentation = 2,

    /// <summary>The most bytes of messages in a packet, 64 to 1,036. Can be set only while the queue is empty.</summary>
    MaxPacketSize = 3,
}
