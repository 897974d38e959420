namespace Wire;

/// <summary>The reason for which a connection has ended, if neither side chose to end it.</summary>
public enum NetworkError
{
    Ok,

    /// <summary>The server's name could not be resolved, or it refused or never answered.</summary>
    ConnectionFailed,

    Timeout,

    /// <summary>The queue of the reliable channel has overflowed, because the peer does not keep up.</summary>
    NoResources,

    /// <summary>The peer has sent too many invalid messages.</summary>
    BadMessage,

    /// <summary>The peer has sent far more than any game needs.</summary>
    LimitExceeded,
}
