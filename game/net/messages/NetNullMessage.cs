using Wire;

namespace Skein.Messaging.Messages;

/// <summary>A message without a payload.</summary>
public sealed class NetNullMessage : MessageBase
{
    /// <summary>A shared instance for senders.</summary>
    public static NetNullMessage CachedEmptyMessage => Temp._cachedEmptyMsg;
}

/// <summary>Message instances that all senders share.</summary>
static class Temp
{
    [KeptOnReset("it has no content")] internal static readonly NetNullMessage _cachedEmptyMsg = new();
}
