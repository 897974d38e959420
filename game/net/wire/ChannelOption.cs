namespace Wire;

/// <summary>What <see cref="NetworkConnection.SetChannelOption"/> can set.</summary>
public enum ChannelOption
{
    /// <summary>How many packets may wait for the transport, 1 to 4,096.</summary>
    MaxPendingBuffers = 1,

    /// <summary>0 refuses messages that are larger than a packet. Only the reliable channel can fragment.</summary>
    AllowFragmentation = 2,

    /// <summary>The bytes of messages in one packet, 64 to 1,036. Only while nothing waits to be sent.</summary>
    MaxPacketSize = 3,
}
