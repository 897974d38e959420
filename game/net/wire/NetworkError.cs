namespace Wire;

/// <summary>Why a connection has ended, other than by either side's choice.</summary>
public enum NetworkError
{
    Ok,

    /// <summary>The server's name could not be resolved, or it refused or never answered.</summary>
    ConnectionFailed,

    Timeout,

    /// <summary>The peer does not keep up: the queue of the reliable channel has overflowed.</summary>
    NoResources,

    /// <summary>The peer has sent too many invalid messages.</summary>
    BadMessage,

    /// <summary>The peer has sent far more than any game needs.</summary>
    LimitExceeded,
}
