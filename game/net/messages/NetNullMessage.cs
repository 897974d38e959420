using Wire;

namespace Skein.Messaging.Messages;

/// <summary>A message that says all by its code.</summary>
public sealed class NetNullMessage : MessageBase
{
    /// <summary>One for everybody who only sends it.</summary>
    [field: KeptOnReset("it has no content")]
    public static NetNullMessage CachedEmptyMessage { get; } = new();
}
