using Wire;

namespace Skein.Messaging.Messages;

/// <summary>A message without a payload.</summary>
public sealed class NetNullMessage : MessageBase
{
    /// <summary>A shared instance for senders.</summary>
    [field: KeptOnReset("it has no content")]
    public static NetNullMessage CachedEmptyMessage { get; } = new();
}
